#pragma once

#include "core/game_info.h"
#include "economy/sources.h"
#include "engine/base/event.h"
#include "foundation/number/number.h"

namespace production {

/// Leads one hangar through its mission: first the rocket is built, and that in two phases, then it is
/// launched, then the reward waits. The hangar's saved objectives are the state itself, so that a mission
/// goes on where it was left.
///
///     payload phase -> build phase -> launch -> mission end -> (next mission) payload phase
///
/// Money earned fills the build's goal in both phases. The payload phase ends when the payload is bought, the
/// build phase when the goal is full.
class ObjectiveManager {
public:
    using State = core::ObjectiveStateEnum;
    using SubState = core::RocketBuildObjectiveStateEnum;

    explicit ObjectiveManager(core::GameInfo& hangar) : info(hangar) {}
    ObjectiveManager(const ObjectiveManager&) = delete;
    ObjectiveManager& operator=(const ObjectiveManager&) = delete;

    /// The new state is in force when its start is raised; the completion of the old one comes last.
    engine::Event<State> OnObjectiveStart;
    engine::Event<State> OnObjectiveCompleted;
    engine::Event<SubState> OnSubObjectiveStart;
    engine::Event<SubState> OnSubObjectiveCompleted;
    engine::Event<const foundation::Number&, const foundation::Number&> OnUpdateProgress; // current, goal
    engine::Event<> OnResetProgress;
    /// For statistics: a state that ends and one that begins, with the mission's number.
    engine::Event<State, SubState, int> OnLevelState;

    /// Takes up the saved mission, or begins the next one where the last had ended.
    void Initialize();
    void StartProgress();

    /// Counts what the hangar has earned; gifts don't build rockets.
    void UpdateProgress(const foundation::Number& value, economy::CurrencyEarnSource source);
    void ForceUpdateProgress(const foundation::Number& value);
    void ResetProgress();
    /// The goal has changed, as after a research. If it is full now, the next earning ends the build.
    void UpdateGoal();

    /// Each ends its own phase and does nothing in any other, so that a second tap never skips one.
    void CompletePayload();
    void CompleteLaunch();
    void CompleteMission();

    core::GameInfo& GameInfo() const { return info; }
    /// False once the mission's end has been left.
    bool IsActive() const { return active; }
    bool IsIn(State state) const { return active && CurrentState() == state; }
    bool IsIn(SubState subState) const
    {
        return IsIn(State::RocketBuildObjectiveState) && CurrentSubState() == subState;
    }
    State CurrentState() const { return info.CurrentObjective()->state; }
    SubState CurrentSubState() const;
    const core::RocketBuildObjective& RocketBuild() const { return *info.CurrentRocketBuildObjective(); }
    /// The hull comes first: how much of it stands.
    float HullShare() const;
    /// From two thirds of the goal on, it is fuel that everybody carries.
    bool IsFuelPhase() const { return HullShare() >= 1; }

    bool trackProgress = true; // off while money comes in that was counted already

private:
    void CompleteSub();
    void Enter(State state);
    void Report(State state, SubState subState, int level) const { OnLevelState(state, subState, level); }

    core::GameInfo& info;
    bool active = false;
};

} // namespace production
