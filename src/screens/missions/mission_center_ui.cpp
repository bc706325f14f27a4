#include "screens/missions/mission_center_ui.h"

#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "progression/analytics.h"
#include "progression/artifacts/artifact_objective_manager.h"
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
        // On the side that the player left, unless only the other one has something for him
        const bool callsDaily = missions->CountReady() > 0;
        const bool callsSupplies = core::Get<progression::ArtifactObjectiveManager>().CanUpgradeAny();
        if (missions->HasVisited() && callsDaily != callsSupplies) {
            tabs->SetActiveToggle(static_cast<int>(callsDaily ? Side::Daily : Side::Supplies));
        }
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
