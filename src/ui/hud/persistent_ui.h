#pragma once

#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "engine/ui/parts.h"

#include <functional>

namespace ui {

/// The HUD that stays for the whole game, over every hangar and the map. Shared screens live in its
/// containers and are found here.
class PersistentUI : public engine::Component {
public:
    static PersistentUI* Current();

    void Bind(engine::ui::Parts& parts);
    /// Once the session has made it.
    void Initialize();

    engine::Object& Header() const { return *header; }
    /// Lies beneath header and footer.
    engine::Object& Pages() const { return *pages; }
    engine::Object& Footer() const { return *footer; }
    engine::Object& Body() const { return *body; }
    /// Popups that belong to the hangar, such as the upgrade panel; then those of everywhere; then those that
    /// interrupt; on top what asks for money.
    engine::Object& RocketUIPopups() const { return *rocketUIPopups; }
    engine::Object& Popups() const { return *popups; }
    engine::Object& Modals() const { return *modals; }
    engine::Object& Overlays() const { return *overlays; }
    /// Covers the screen while the game starts.
    engine::Object& BlackOverlay() const { return *blackOverlay; }

    /// Where Space Cash is sold; nothing while the player doesn't know the shop.
    std::function<void()> openCurrencyShop;
    void OpenCurrencyShop() const;

    /// The first widget or screen of that type, hidden ones included.
    template <typename T>
    T* Find() const
    {
        return Owner().Find<T>();
    }

    /// What the hangar needs of the HUD, or none of it.
    void EnableAll() { SetElementsActive(true); }
    void DisableAll() { SetElementsActive(false); }
    /// Only the counters stay.
    void PrepareToLaunch();
    void SetBodyElementsActive(bool active) { body->SetActive(active); }
    /// A panel over the whole screen hides the world, which then costs nothing.
    void SetWorldVisible(bool visible);

private:
    void MakeScreens();
    void SetElementsActive(bool active);

    engine::Ref<engine::Object> header;
    engine::Ref<engine::Object> pages;
    engine::Ref<engine::Object> footer;
    engine::Ref<engine::Object> objective;
    engine::Ref<engine::Object> body;
    engine::Ref<engine::Object> rocketUIPopups;
    engine::Ref<engine::Object> popups;
    engine::Ref<engine::Object> modals;
    engine::Ref<engine::Object> overlays;
    engine::Ref<engine::Object> blackOverlay;
};

} // namespace ui
