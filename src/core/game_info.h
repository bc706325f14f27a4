#pragma once

#include "core/save/hangar_models.h"

#include <memory>
#include <string>

namespace core {

/// One hangar at run time, over the very record that is saved. There is one for each hangar of the session;
/// whoever reads or changes a hangar's progress goes through it.
class GameInfo {
public:
    static constexpr int MinimumLevel = GameInfoModel::MinimumLevel;
    static constexpr int MaximumFloors = GameInfoModel::MaximumFloors;

    explicit GameInfo(std::shared_ptr<GameInfoModel> saved) : model(std::move(saved)) {}
    virtual ~GameInfo() = default;
    GameInfo(const GameInfo&) = delete;
    GameInfo& operator=(const GameInfo&) = delete;

    GameInfoModel& Model() const { return *model; }
    core::HangarId HangarId() const { return model->hangarId; }

    /// The mission level; a new hangar starts at 2.
    int Level() const { return model->level; }
    /// The mission's number, counted from 0.
    int RealLevel() const { return model->RealLevel(); }
    void LevelUp() { ++model->level; }

    // An idle reward waits while it isn't claimed.
    bool ClaimedIdleReward() const { return model->claimedIdleReward; }
    void SetIdleRewardClaimed(bool claimed) { model->claimedIdleReward = claimed; }

    // The smallest date stands for never.
    bool HasVisitedHangar() const { return model->HasVisitedHangar(); }
    engine::DateTime LastGameTimeDateUtc() const { return model->lastGameTime; }
    engine::DateTime LastVisitedDateUtc() const { return model->lastVisitedDateUtc; }
    void UpdateLastGameTime();
    void UpdateLastVisitedDate();

    // Who holds one of the objectives holds the saved one.
    const std::shared_ptr<MainObjective>& CurrentObjective() const { return model->currentObjective; }
    const std::shared_ptr<RocketBuildObjective>& CurrentRocketBuildObjective() const
    {
        return model->currentRocketBuildObjective;
    }
    void SetObjective(std::shared_ptr<MainObjective> objective)
    {
        model->currentObjective = std::move(objective);
    }
    void SetRocketBuildObjective(std::shared_ptr<RocketBuildObjective> objective)
    {
        model->currentRocketBuildObjective = std::move(objective);
    }
    /// Computes the goal of the rocket build anew, as after a research that lowers it.
    void UpdateRocketBuildObjective();
    void ResetObjectives();
    bool HasBoughtPayload() const;
    // A season counts the payload as one more step.
    int SeasonCurrentObjective() const;
    int SeasonGoalObjective() const;

    const std::shared_ptr<Floor>& Elevator() const { return model->elevator; }
    const std::shared_ptr<Floor>& Deliverer() const { return model->deliver; }
    /// The engineers' platforms, lowest first.
    const RecordList<Floor>& Floors() const { return model->floors; }
    int FloorCount() const { return static_cast<int>(model->floors.size()); }
    int GetUnlockedFloorCount() const;
    const std::shared_ptr<Floor>& AddFloor();
    void RemoveFloor(const Floor& floor);
    /// Only for a hangar that has a floor.
    const std::shared_ptr<Floor>& GetLastFloor() const { return model->floors.back(); }

    core::RocketSave& RocketSave() const { return model->rocketSave; }

    bool ProductionBottlenecked() const { return model->productionBottlenecked; }
    void SetProductionBottlenecked(bool bottlenecked) { model->productionBottlenecked = bottlenecked; }

    bool hasAdvancedObjectiveIdle = false;

    std::string ToString() const;

private:
    std::shared_ptr<GameInfoModel> model;
};

} // namespace core
