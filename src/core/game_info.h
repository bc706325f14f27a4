#pragma once

#include "core/save/floor.h"
#include "core/save/objective.h"
#include "core/save/record_list.h"
#include "core/types/hangar_id.h"
#include "engine/base/date_time.h"

#include <memory>
#include <string>

namespace core {

struct GameInfoModel;
struct RocketSave;

/// One hangar at run time, over the very record that is saved. There is one for each hangar of the session;
/// whoever reads or changes a hangar's progress goes through it.
class GameInfo {
public:
    explicit GameInfo(std::shared_ptr<GameInfoModel> saved);
    virtual ~GameInfo() = default;
    GameInfo(const GameInfo&) = delete;
    GameInfo& operator=(const GameInfo&) = delete;

    GameInfoModel& Model() const;
    core::HangarId HangarId() const;

    /// The mission level; a new hangar starts at 2.
    int Level() const;
    /// The mission's number, counted from 0.
    int RealLevel() const;
    void LevelUp();

    // An idle reward waits while it isn't claimed.
    bool ClaimedIdleReward() const;
    void SetIdleRewardClaimed(bool claimed);

    // The smallest date stands for never.
    bool HasVisitedHangar() const;
    engine::DateTime LastGameTimeDateUtc() const;
    engine::DateTime LastVisitedDateUtc() const;
    void UpdateLastGameTime();
    void UpdateLastVisitedDate();

    // Who holds one of the objectives holds the saved one.
    const std::shared_ptr<MainObjective>& CurrentObjective() const;
    const std::shared_ptr<RocketBuildObjective>& CurrentRocketBuildObjective() const;
    void SetObjective(std::shared_ptr<MainObjective> objective);
    void SetRocketBuildObjective(std::shared_ptr<RocketBuildObjective> objective);
    /// Computes the goal of the rocket build anew, as after a research that lowers it.
    void UpdateRocketBuildObjective();
    void ResetObjectives();
    bool HasBoughtPayload() const;
    // A season counts the payload as one more step.
    int SeasonCurrentObjective() const;
    int SeasonGoalObjective() const;

    const std::shared_ptr<Floor>& Elevator() const;
    const std::shared_ptr<Floor>& Deliverer() const;
    /// The engineers' platforms, lowest first.
    const RecordList<Floor>& Floors() const;
    int FloorCount() const;
    int GetUnlockedFloorCount() const;
    const std::shared_ptr<Floor>& AddFloor();
    void RemoveFloor(const Floor& floor);
    /// Only for a hangar that has a floor.
    const std::shared_ptr<Floor>& GetLastFloor() const;

    core::RocketSave& RocketSave() const;

    bool ProductionBottlenecked() const;
    void SetProductionBottlenecked(bool bottlenecked);

    bool hasAdvancedObjectiveIdle = false;

    std::string ToString() const;

private:
    std::shared_ptr<GameInfoModel> model;
};

} // namespace core
