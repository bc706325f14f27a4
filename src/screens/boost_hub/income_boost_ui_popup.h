#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "ui/command_table/shop.h"
#include "ui/framework/closeable.h"

#include <string>
#include <string_view>

namespace ui {

/// Where batteries are used: the boosts that run, those that stay for ever, and the batteries in the player's
/// hands.
class IncomeBoostUIPopup : public OverlayedCloseableUI {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    /// Fills it and opens it.
    void Setup();

    engine::ui::Button& CloseButton() const { return *closeButton; }
    engine::ui::Button& ShopEntry() const { return *shopEntry; }

private:
    void ShowPermanentBoosts();
    void ShowActiveBoosts();
    void CelebrateNewest();
    void ShowBatteries();
    void FitHeight();
    void GoToShop(Shop::Section section);

    engine::Ref<engine::ui::Button> closeButton;
    engine::Ref<engine::ui::Button> shopEntry;
    engine::Ref<engine::ui::ScrollView> scroll;
    engine::Ref<engine::Object> permanentBoosts;
    engine::Ref<engine::Object> activeBoosts;
    engine::Ref<engine::Object> noActiveBoosts;
    engine::Ref<engine::ui::Text> activeBoostsMultiplier;
    engine::Ref<engine::Object> batteries;
    engine::Subscriptions listening;
};

} // namespace ui
