#include "core/game_info.h"

#include "core/save/hangar_rules.h"
#include "engine/data/json.h"
#include "engine/scene/now.h"
#include "foundation/number/mathp.h"

#include <algorithm>

using foundation::Mathp::SumUpToLimit;

namespace core {

void GameInfo::UpdateLastGameTime()
{
    model->lastGameTime = engine::UtcNow();
}

void GameInfo::UpdateLastVisitedDate()
{
    model->lastVisitedDateUtc = engine::UtcNow();
}

void GameInfo::UpdateRocketBuildObjective()
{
    model->currentRocketBuildObjective->goal = Rules().buildGoal(HangarId(), RealLevel());
}

void GameInfo::ResetObjectives()
{
    model->currentObjective->Reset();
    model->currentRocketBuildObjective->Reset();
}

bool GameInfo::HasBoughtPayload() const
{
    return model->currentObjective->state > ObjectiveStateEnum::RocketBuildObjectiveState;
}

int GameInfo::SeasonCurrentObjective() const
{
    const int current = static_cast<int>(model->currentRocketBuildObjective->current);
    return HasBoughtPayload() ? SumUpToLimit(current, 1) : current;
}

int GameInfo::SeasonGoalObjective() const
{
    return SumUpToLimit(static_cast<int>(model->currentRocketBuildObjective->goal), 1);
}

int GameInfo::GetUnlockedFloorCount() const
{
    return static_cast<int>(
        std::ranges::count_if(model->floors, [](const auto& floor) { return !floor->locked; }));
}

const std::shared_ptr<Floor>& GameInfo::AddFloor()
{
    return model->floors.emplace_back(std::make_shared<Floor>(FloorCount()));
}

void GameInfo::RemoveFloor(const Floor& floor)
{
    std::erase_if(model->floors, [&floor](const auto& other) { return other.get() == &floor; });
}

std::string GameInfo::ToString() const
{
    return engine::IndentJson(engine::ToJson(*model));
}

} // namespace core
