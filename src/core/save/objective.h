#pragma once

#include "engine/data/fields.h"
#include "foundation/number/mathn.h"
#include "foundation/number/number.h"

namespace core {

/// The numbers are those of saves.
enum class ObjectiveStateEnum {
    RocketBuildObjectiveState = 0,
    RocketLaunchObjectiveState = 2,
    MissionEndObjectiveState = 3
};
enum class RocketBuildObjectiveStateEnum {
    None = -1,
    PayloadBuildObjectiveState = 0,
    BuildObjectiveState = 1
};

/// Progress towards a goal, as it is saved.
template <class State>
struct Objective {
    foundation::Number goal;
    foundation::Number current;
    bool isTimedObjective = false;
    State state{};

    bool IsComplete() const { return current >= goal; }
    /// 0 while there is no goal yet.
    float CompletionRatio() const
    {
        return goal == foundation::Number::Zero ? 0 : (current / goal).ToSingle();
    }
    void Update(const foundation::Number& value) { current = foundation::Mathn::Min(goal, current + value); }
    void Reset() { current = foundation::Number::Zero; }

    static void Describe(auto& self, auto& fields)
    {
        // The mission as a whole has no goal that could be reached.
        fields("goal", self.goal, engine::Within{foundation::Number::Zero, foundation::Number::Infinity});
        fields("current", self.current);
        fields("isTimedObjective", self.isTimedObjective);
        fields("state", self.state);
    }
};

/// Which part of the mission the hangar is in.
using MainObjective = Objective<ObjectiveStateEnum>;
/// How far its rocket is.
using RocketBuildObjective = Objective<RocketBuildObjectiveStateEnum>;

} // namespace core
