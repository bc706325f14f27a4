#pragma once

#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "screens/upgrade/upgrade_amount_selector.h"
#include "screens/upgrade/upgrade_ui_boost.h"
#include "screens/upgrade/work_area_info.h"
#include "screens/upgrade/work_area_switcher.h"
#include "ui/framework/closeable.h"
#include "ui/widgets/button_click_repeater.h"

namespace ui {

/// The panel in which the player buys levels of a work area.
class UpgradeUI : public OverlayedCloseableUI {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;
    void OnClosed() override;
    engine::Routine Arrive() override;
    engine::Routine Leave() override;
    bool DimsGame() const override { return false; }

    void Setup(production::BaseWorkArea& area);
    bool IsOpenFor(const production::BaseWorkArea& area) const { return IsOpen() && workArea.Get() == &area; }
    /// As many as can be paid where the player has chosen all.
    int CurrentUpgradeAmount() const;
    void Upgrade();

    ui::WorkAreaSwitcher& WorkAreaSwitcher() const { return *switcher; }
    engine::ui::Button& UpgradeButton() const { return *buy; }
    engine::ui::Button& CloseButton() const { return *closeButton; }
    const engine::ui::Rect& MilestoneReward() const { return milestone->Reward(); }

private:
    void ShowWorkArea(float duration) const;
    void Refresh();
    void ShowTitle();
    void UpdateButton();
    void ShowMilestone();
    void Celebrate();

    engine::Ref<production::BaseWorkArea> workArea;
    engine::Subscriptions following;
    engine::RoutineHandle pop; // of the level
    int shownAmount = 0;       // of levels whose gains are on show

    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::ui::Text> crew;
    engine::Ref<engine::Object> sign;
    engine::Ref<engine::ui::Text> level;
    engine::Ref<engine::ui::Button> buy;
    engine::Ref<ButtonClickRepeater> repeater;
    engine::Ref<engine::ui::Text> verb;
    engine::Ref<engine::ui::Text> gain;
    engine::Ref<engine::Object> costIcon;
    engine::Ref<engine::ui::Text> cost;
    engine::Ref<engine::ui::Button> closeButton;
    engine::Ref<ui::WorkAreaSwitcher> switcher;
    engine::Ref<UpgradeAmountSelector> amounts;
    engine::Ref<WorkAreaInfo> info;
    engine::Ref<UpgradeUIBoost> milestone;
};

} // namespace ui
