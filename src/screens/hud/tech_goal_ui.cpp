#include "screens/hud/tech_goal_ui.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/currency/currency.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/mission/mission_events.h"
#include "production/mission/objective_manager.h"

namespace ui {

REGISTER_COMPONENT(TechGoalUI);

using foundation::Number;
using foundation::Translate;

namespace {
/// Later on everybody knows that a payload has to be bought.
constexpr int RocketsWithHint = 15;

/// The bar's beginning lies under the rocket's picture, and the first coins shall be seen in it.
float BesidePicture(float share)
{
    constexpr float covered = 0.12f;
    return share > 0 ? covered + (1 - covered) * share : 0;
}
} // namespace

void TechGoalUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Goal", bar);
    parts.Bind("Progress", progress);
    parts.Bind("Hint", hint);
    parts.Bind("Tip", tip);
}

void TechGoalUI::OnCreate()
{
    if (core::GameSession* session = core::GameSession::Current()) {
        subscriptions +=
            session->Get<production::MissionEvents>().OnMissionStart.Subscribe([this] { FollowMission(); });
    }
}

void TechGoalUI::FollowMission()
{
    ofMission.Clear();
    auto* objectives = core::Find<production::ObjectiveManager>();
    if (!objectives) {
        return;
    }
    ofMission += objectives->OnUpdateProgress.Subscribe([this](const Number&, const Number&) { Evaluate(); });
    ofMission += objectives->OnResetProgress.Subscribe([this] { Evaluate(); });
    ofMission += objectives->OnSubObjectiveStart.Subscribe(
        [this](core::RocketBuildObjectiveStateEnum) { Evaluate(); });
    ofMission += objectives->OnObjectiveStart.Subscribe([this](core::ObjectiveStateEnum) { Evaluate(); });
    Evaluate();
}

void TechGoalUI::Evaluate()
{
    const production::ObjectiveManager& objectives = core::Get<production::ObjectiveManager>();
    const bool isBuilding = objectives.IsIn(core::ObjectiveStateEnum::RocketBuildObjectiveState);
    ShowComplete(!isBuilding);
    if (isBuilding) {
        UpdateGoal(objectives.RocketBuild().current, objectives.RocketBuild().goal);
    } else {
        hint->SetActive(false);
        progress->SetText(Translate("Main/main_ui_fuel_max"));
        bar->SetValue(1);
    }
}

void TechGoalUI::UpdateGoal(const Number& current, const Number& goal)
{
    if (core::HangarSession::Current()->Info().HangarId().IsSeasonal()) {
        const float floors = current.ToSingle();
        const float all = goal.ToSingle() + 1; // the payload is one more step
        hint->SetActive(false);
        bar->SetValue(BesidePicture(floors / all));
        progress->SetText(foundation::FormatText(Translate("Main/liveops_floor_count"), floors, all));
        return;
    }
    const bool full = current >= goal;
    hint->SetActive(full && core::GameSession::Current()->Model().totalRocketsLaunched < RocketsWithHint);
    tip->SetText(Translate(full ? "Main/objective_tooltip_payload" : "Main/objective_tooltip"));
    bar->SetValue(full ? 1 : BesidePicture((current / goal).ToSingle()));
    progress->SetText(full ? Translate("Main/main_ui_buy_payload_info")
                           : current.ToNiceString(true, "0") + "<size=32><color=#BDB6E8> / " +
                                 economy::CoinText(goal));
}

void TechGoalUI::ShowComplete(bool complete)
{
    if (complete != isComplete) {
        isComplete = complete;
        engine::ui::ApplyStyle(bar->Owner(), complete ? "goalComplete" : "goal");
    }
}

} // namespace ui
