#pragma once

#include "core/save/reward_models.h"
#include "core/types/currency_type.h"

#include <string_view>
#include <vector>

namespace progression {

struct ArtifactResourceGoal {
    int goalValue = 0;
    core::GenericRewardModel reward;

    static void Describe(auto& self, auto& fields)
    {
        fields("goalValue", self.goalValue);
        fields("reward", self.reward);
    }
};

/// What collecting a resource leads to: a ladder of goals that begins anew at its end.
struct ArtifactResourceObjective {
    core::ArtifactResource id = core::ArtifactResource::Water;
    int constructionGoal = 0;
    std::vector<ArtifactResourceGoal> goals;

    const ArtifactResourceGoal& GetByLevel(int level) const;
    /// What the goals below that level took together.
    int GetGoalSum(int level) const;
    int GetCurrentProgress(int total, int level) const { return total - GetGoalSum(level); }

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("constructionGoal", self.constructionGoal);
        fields("goals", self.goals);
    }
    void AfterRead();
};

struct ArtifactObjectivesDatabase {
    static constexpr std::string_view Path = "ArtifactObjectives";

    std::vector<ArtifactResourceObjective> artifactObjectives;

    static const ArtifactObjectivesDatabase& Instance();
    const ArtifactResourceObjective& GetById(core::ArtifactResource id) const;

    static void Describe(auto& self, auto& fields) { fields("artifactObjectives", self.artifactObjectives); }
};

} // namespace progression
