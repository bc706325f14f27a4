#include "production/mission/objective_manager.h"

#include "foundation/settings/tuning.h"

#include <algorithm>

namespace production {

using enum core::ObjectiveStateEnum;
using enum core::RocketBuildObjectiveStateEnum;
using economy::CurrencyEarnSource;
using foundation::Number;

namespace {

// An update may raise a rocket's goal so many times while it is being built. Then it's ready to fly.
constexpr double OutOfReach = 1e6;

} // namespace

void ObjectiveManager::Initialize()
{
    core::MainObjective& main = *info.CurrentObjective();
    core::RocketBuildObjective& build = *info.CurrentRocketBuildObjective();
    if (main.state == MissionEndObjectiveState) {
        info.ResetObjectives();
        main.state = RocketBuildObjectiveState;
        build.state = PayloadBuildObjectiveState;
        // The mission's number has gone up since its end.
        Report(MissionEndObjectiveState, None, info.RealLevel() - 1);
        Report(RocketBuildObjectiveState, PayloadBuildObjectiveState, info.RealLevel());
    } else if (main.state != RocketLaunchObjectiveState) {
        const Number known = build.goal;
        info.UpdateRocketBuildObjective();
        const bool isOutOfReach = known > Number::Zero && build.goal > known * OutOfReach;
        main.state = isOutOfReach ? RocketLaunchObjectiveState : RocketBuildObjectiveState;
        build.state = build.state == BuildObjectiveState ? BuildObjectiveState : PayloadBuildObjectiveState;
    }
    main.goal = Number::Infinity;
    active = true;
    if (IsIn(RocketBuildObjectiveState)) {
        info.UpdateRocketBuildObjective();
    }
    OnObjectiveStart(main.state);
}

void ObjectiveManager::StartProgress()
{
    ForceUpdateProgress(Number::Zero);
}

void ObjectiveManager::UpdateProgress(const Number& value, CurrencyEarnSource source)
{
    const bool isGift =
        source == CurrencyEarnSource::Tutorial || source == CurrencyEarnSource::CurrencyExchange ||
        source == CurrencyEarnSource::RandomEventReward || source == CurrencyEarnSource::DynamicEvent;
    if (trackProgress && !isGift) {
        ForceUpdateProgress(value);
    }
}

void ObjectiveManager::ForceUpdateProgress(const Number& value)
{
    if (!IsIn(RocketBuildObjectiveState)) {
        return;
    }
    core::RocketBuildObjective& build = *info.CurrentRocketBuildObjective();
    build.Update(value);
    OnUpdateProgress(build.current, build.goal);
    if (IsIn(BuildObjectiveState) && build.IsComplete()) {
        CompleteSub();
    }
}

void ObjectiveManager::ResetProgress()
{
    info.ResetObjectives();
    OnResetProgress();
}

void ObjectiveManager::UpdateGoal()
{
    if (IsIn(RocketBuildObjectiveState)) {
        info.UpdateRocketBuildObjective();
        core::RocketBuildObjective& build = *info.CurrentRocketBuildObjective();
        build.Update(Number::Zero);
        OnUpdateProgress(build.current, build.goal);
    }
}

void ObjectiveManager::CompletePayload()
{
    if (IsIn(PayloadBuildObjectiveState)) {
        CompleteSub();
    }
}

void ObjectiveManager::CompleteLaunch()
{
    if (IsIn(RocketLaunchObjectiveState)) {
        Report(RocketLaunchObjectiveState, None, info.RealLevel());
        Report(MissionEndObjectiveState, None, info.RealLevel());
        Enter(MissionEndObjectiveState);
    }
}

void ObjectiveManager::CompleteMission()
{
    if (IsIn(MissionEndObjectiveState)) {
        active = false;
        OnObjectiveCompleted(MissionEndObjectiveState);
    }
}

void ObjectiveManager::CompleteSub()
{
    core::RocketBuildObjective& build = *info.CurrentRocketBuildObjective();
    const SubState completed = build.state;
    const int mission = info.RealLevel();
    Report(RocketBuildObjectiveState, completed, mission);
    if (completed == PayloadBuildObjectiveState) {
        Report(RocketBuildObjectiveState, BuildObjectiveState, mission);
        build.state = BuildObjectiveState;
        info.UpdateRocketBuildObjective();
        OnSubObjectiveCompleted(completed);
        OnSubObjectiveStart(BuildObjectiveState);
        // The goal may have been full for long.
        ForceUpdateProgress(Number::Zero);
    } else {
        Report(RocketLaunchObjectiveState, None, mission);
        info.CurrentObjective()->state = RocketLaunchObjectiveState;
        OnSubObjectiveCompleted(completed);
        Enter(RocketLaunchObjectiveState);
    }
}

void ObjectiveManager::Enter(State state)
{
    // There is one way through a mission.
    const State completed =
        state == RocketLaunchObjectiveState ? RocketBuildObjectiveState : RocketLaunchObjectiveState;
    info.CurrentObjective()->state = state;
    info.CurrentObjective()->Reset();
    OnObjectiveStart(state);
    OnObjectiveCompleted(completed);
}

ObjectiveManager::SubState ObjectiveManager::CurrentSubState() const
{
    return CurrentState() == RocketBuildObjectiveState ? RocketBuild().state : None;
}

float ObjectiveManager::HullShare() const
{
    if (!IsIn(RocketBuildObjectiveState)) {
        return 1;
    }
    // A season's rocket has a part for each floor.
    const float fuelStart =
        info.HangarId().IsSeasonal() ? 1 : foundation::Settings::GameBalanceSettings::FuelStart;
    return std::min(1.0f, RocketBuild().CompletionRatio() / fuelStart);
}

} // namespace production
