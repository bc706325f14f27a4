#pragma once

#include "engine/base/lock.h"
#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "engine/ui/parts.h"

#include <deque>
#include <functional>
#include <vector>

namespace ui {

/// The HUD that stays for the whole game, over every hangar and the map. Shared screens live in its
/// containers and are found here; src/screens/screens.cpp lists them.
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

    // Seen with the hangar only
    /// Free space: markers at its edges, and what points at something there.
    engine::Object& Body() const { return *body; }
    /// Round badges along the left edge: batteries at work, then offers.
    engine::Object& Boosts() const { return *boosts; }
    engine::Object& Offers() const { return *offers; }
    /// Round badges along the right edge: the wheel first.
    engine::Object& Badges() const { return *badges; }

    /// News that come in at the right edge.
    engine::Object& Toasts() const { return *toasts; }
    /// Popups that belong to the hangar, such as the upgrade panel; then those of everywhere; then those that
    /// interrupt; on top what asks for money.
    engine::Object& RocketUIPopups() const { return *rocketUIPopups; }
    engine::Object& Popups() const { return *popups; }
    engine::Object& Modals() const { return *modals; }
    engine::Object& Overlays() const { return *overlays; }
    /// Covers the screen while the game starts.
    engine::Object& BlackOverlay() const { return *blackOverlay; }

    /// The first widget or screen of that type, hidden ones included.
    template <typename T>
    T* Find() const
    {
        T* found = Owner().Find<T>();
        while (!found && !unmade.empty()) {
            MakeNextScreen();
            found = Owner().Find<T>();
        }
        return found;
    }
    /// Screens that aren't there yet: they are made when somebody looks for them, or one a frame.
    void SetUnmade(const std::vector<std::function<void()>>& makers);
    engine::Routine MakeScreens();

    // For as long as the lock lives
    engine::Lock Hide() { return hidden.Hold(); }
    engine::Lock HideFooter() { return footerHidden.Hold(); }
    /// News wait meanwhile.
    engine::Lock HoldNews() { return newsHeld.Hold(); }
    bool IsNewsHeld() const { return newsHeld.IsHeld(); }
    /// In the gems' place.
    engine::Lock ShowSkillCounter() { return skillShown.Hold(); }

    /// What the hangar needs of the HUD, or none of it.
    void EnableAll();
    void DisableAll() { Want({}); }
    /// Only the counters stay, and nothing can be opened from them until all is there again.
    void PrepareToLaunch();
    void SetBodyElementsActive(bool active);

private:
    struct Wanted {
        bool header = false;
        bool objective = false;
        bool footer = false;
        bool body = false;
    };
    void Want(const Wanted& now);
    void Arrange();
    void MakeNextScreen() const;

    engine::Ref<engine::Object> header;
    engine::Ref<engine::Object> pages;
    engine::Ref<engine::Object> footer;
    engine::Ref<engine::Object> objective;
    engine::Ref<engine::Object> body;
    engine::Ref<engine::Object> boosts;
    engine::Ref<engine::Object> offers;
    engine::Ref<engine::Object> badges;
    engine::Ref<engine::Object> toasts;
    engine::Ref<engine::Object> rocketUIPopups;
    engine::Ref<engine::Object> popups;
    engine::Ref<engine::Object> modals;
    engine::Ref<engine::Object> overlays;
    engine::Ref<engine::Object> blackOverlay;
    engine::Ref<engine::Object> cash;
    engine::Ref<engine::Object> gems;
    engine::Ref<engine::Object> skillPoints;
    engine::Ref<engine::Object> headerButtons;

    Wanted wanted{true, true, true, true};
    engine::LockSet hidden;
    engine::LockSet footerHidden;
    engine::LockSet skillShown;
    engine::LockSet newsHeld;
    engine::Lock cashRests;
    mutable std::deque<std::function<void()>> unmade;
};

/// A screen that the HUD holds ties itself to what opens it: a tab, a header button, the back key.
class HudScreen {
public:
    virtual ~HudScreen() = default;
    virtual void Connect(PersistentUI& hud) = 0;
};

} // namespace ui
