#include "screens/missions/mission_center_ui.h"

#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "progression/analytics.h"
#include "progression/missions/daily_mission_manager.h"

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
    if (auto* missions = core::Find<progression::DailyMissionManager>()) {
        missions->Visit();
        Report();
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
