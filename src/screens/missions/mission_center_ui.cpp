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
        const int last = tabs->ActiveToggle();
        if (missions->HasVisited()) {
            ShowWhatWaits(*missions);
        }
        missions->Visit();
        if (tabs->ActiveToggle() == last) { // else the change has reported it
            Report();
        }
    }
}

// Where only one side has something to collect, it is that one.
void MissionCenterUI::ShowWhatWaits(const progression::DailyMissionManager& missions)
{
    const bool hasMissions = missions.CountReady() > 0;
    if (hasMissions != core::Get<progression::ArtifactObjectiveManager>().CanUpgradeAny()) {
        Show(hasMissions ? Side::Daily : Side::Supplies);
    }
}

void MissionCenterUI::Show(Side side)
{
    tabs->SetActiveToggle(static_cast<int>(side));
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
