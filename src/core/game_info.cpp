#include "core/game_info.h"

#include "core/save/hangar_models.h"
#include "core/save/hangar_rules.h"
#include "engine/data/json.h"
#include "engine/scene/now.h"
#include "foundation/number/mathp.h"

#include <algorithm>

using foundation::Mathp::SumUpToLimit;

namespace core {

GameInfo::GameInfo(std::shared_ptr<GameInfoModel> saved) : model(std::move(saved)) {}

GameInfoModel& GameInfo::Model() const
{
    return *model;
}

core::HangarId GameInfo::HangarId() const
{
    return model->hangarId;
}

int GameInfo::Level() const
{
    return model->level;
}

int GameInfo::RealLevel() const
{
    return model->RealLevel();
}

void GameInfo::LevelUp()
{
    ++model->level;
}

bool GameInfo::ClaimedIdleReward() const
{
    return model->claimedIdleReward;
}

void GameInfo::SetIdleRewardClaimed(bool claimed)
{
    model->claimedIdleReward = claimed;
}

bool GameInfo::HasVisitedHangar() const
{
    return model->HasVisitedHangar();
}

engine::DateTime GameInfo::LastGameTimeDateUtc() const
{
    return model->lastGameTime;
}

engine::DateTime GameInfo::LastVisitedDateUtc() const
{
    return model->lastVisitedDateUtc;
}

const std::shared_ptr<MainObjective>& GameInfo::CurrentObjective() const
{
    return model->currentObjective;
}

const std::shared_ptr<RocketBuildObjective>& GameInfo::CurrentRocketBuildObjective() const
{
    return model->currentRocketBuildObjective;
}

void GameInfo::SetObjective(std::shared_ptr<MainObjective> objective)
{
    model->currentObjective = std::move(objective);
}

void GameInfo::SetRocketBuildObjective(std::shared_ptr<RocketBuildObjective> objective)
{
    model->currentRocketBuildObjective = std::move(objective);
}

const std::shared_ptr<Floor>& GameInfo::Elevator() const
{
    return model->elevator;
}

const std::shared_ptr<Floor>& GameInfo::Deliverer() const
{
    return model->deliver;
}

const RecordList<Floor>& GameInfo::Floors() const
{
    return model->floors;
}

int GameInfo::FloorCount() const
{
    return static_cast<int>(model->floors.size());
}

const std::shared_ptr<Floor>& GameInfo::GetLastFloor() const
{
    return model->floors.back();
}

core::RocketSave& GameInfo::RocketSave() const
{
    return model->rocketSave;
}

bool GameInfo::ProductionBottlenecked() const
{
    return model->productionBottlenecked;
}

void GameInfo::SetProductionBottlenecked(bool bottlenecked)
{
    model->productionBottlenecked = bottlenecked;
}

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
