#include "progression/artifacts/artifact_objectives.h"

#include "economy/tables/database_assets.h"

#include <algorithm>
#include <stdexcept>

namespace progression {

void ArtifactResourceObjective::AfterRead()
{
    if (goals.empty()) {
        throw std::invalid_argument("a resource needs at least one goal");
    }
}

const ArtifactResourceGoal& ArtifactResourceObjective::GetByLevel(int level) const
{
    return goals.at(static_cast<std::size_t>(std::max(0, level)) % goals.size());
}

int ArtifactResourceObjective::GetGoalSum(int level) const
{
    if (level <= 0) {
        return 0;
    }
    // Whole rounds at once: a save may name any level.
    const int rounds = level / static_cast<int>(goals.size());
    long long round = 0;
    long long rest = 0;
    for (std::size_t i = 0; i < goals.size(); ++i) {
        round += goals[i].goalValue;
        rest += i < static_cast<std::size_t>(level) % goals.size() ? goals[i].goalValue : 0;
    }
    return static_cast<int>(std::min<long long>(round * rounds + rest, std::numeric_limits<int>::max()));
}

const ArtifactObjectivesDatabase& ArtifactObjectivesDatabase::Instance()
{
    return economy::JsonDatabase<ArtifactObjectivesDatabase>();
}

const ArtifactResourceObjective& ArtifactObjectivesDatabase::GetById(core::ArtifactResource id) const
{
    const auto found = std::ranges::find(artifactObjectives, id, &ArtifactResourceObjective::id);
    if (found == artifactObjectives.end()) {
        throw std::out_of_range("an artifact resource has no objective");
    }
    return *found;
}

} // namespace progression
