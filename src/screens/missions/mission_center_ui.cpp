#include "screens/missions/mission_center_ui.h"

#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "progression/analytics.h"
#include "progression/missions/daily_mission_manager.h"
#include "ui/widgets/notification_badge.h"

namespace ui {

REGISTER_COMPONENT(MissionCenterUI);

void MissionCenterUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Tabs", tabs);
}

void MissionCenterUI::OnCreate()
{
    tabs->OnToggleChange.Always([this](int) { Report(); });
}

void MissionCenterUI::Appear()
{
    BaseFullscreenUI::Appear();
    ShowSideThatCalls();
    if (auto* missions = core::Find<progression::DailyMissionManager>()) {
        missions->Visit();
        Report();
    }
}

// It opens on the side that the player left, unless only the other one has something for him.
void MissionCenterUI::ShowSideThatCalls() const
{
    const auto calls = [this](int side) {
        return tabs->Toggle(side).Owner().Find<NotificationBadge>()->Owner().IsActiveSelf();
    };
    const int left = tabs->ActiveToggle();
    if (const int other = 1 - left; calls(other) && !calls(left)) {
        tabs->SetActiveToggle(other);
    }
}

void MissionCenterUI::Report() const
{
    if (tabs->ActiveToggle() == static_cast<int>(Side::Daily)) {
        progression::Analytics::DailyMissionsEnter();
    } else {
        progression::Analytics::ArtifactResourceEnter();
    }
}

} // namespace ui
