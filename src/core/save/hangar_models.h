#pragma once

#include "core/save/floor.h"
#include "core/save/objective.h"
#include "core/save/record_list.h"
#include "core/save/research_models.h"
#include "core/types/hangar_id.h"
#include "engine/data/date_json.h"
#include "engine/data/new_id.h"
#include "foundation/number/number.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace core {

struct RocketPartSave {
    int floorIndex = 0;
    int stepIndex = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("FloorIndex", self.floorIndex);
        fields("StepIndex", self.stepIndex);
    }
};

struct RocketSave {
    int level = 0; // the height in floors for which the parts were laid out
    std::vector<RocketPartSave> rocketPartGroups;

    static void Describe(auto& self, auto& fields)
    {
        fields("Level", self.level);
        fields("RocketPartGroups", self.rocketPartGroups);
    }
};

/// What a hangar has earned while the player was away, until he has collected it.
struct OwedIdleReward {
    double seconds = 0; // for which it is
    foundation::Number reward;

    static void Describe(auto& self, auto& fields)
    {
        fields("seconds", self.seconds, engine::Within{0.0, 1e9});
        fields("reward", self.reward);
    }
};

/// Everything that is kept of one hangar.
struct GameInfoModel {
    static constexpr int MinimumLevel = 2;
    static constexpr int MaximumLevel = 10'000; // more missions than anybody plays
    static constexpr int MaximumFloors = 15;
    static constexpr const char* DefaultSuperWorkerId = "super_worker_00";

    std::string saveId = engine::NewGuid();
    HangarId hangarId = HangarId::FirstHangar;
    std::shared_ptr<MainObjective> currentObjective =
        std::make_shared<MainObjective>(MainObjective{.goal = foundation::Number::Infinity});
    std::shared_ptr<RocketBuildObjective> currentRocketBuildObjective =
        std::make_shared<RocketBuildObjective>();
    int level = MinimumLevel;
    engine::DateTime lastGameTime;
    bool claimedIdleReward = true;
    std::optional<OwedIdleReward> owedIdleReward;
    std::shared_ptr<Floor> elevator = std::make_shared<Floor>();
    std::shared_ptr<Floor> deliver = std::make_shared<Floor>();
    RecordList<Floor> floors; // lowest first
    RocketSave rocketSave;
    HangarResearchModel hangarResearches;
    std::string superWorkerId = DefaultSuperWorkerId;
    bool productionBottlenecked = false;
    engine::DateTime lastVisitedDateUtc; // the smallest date until the first visit

    GameInfoModel() = default;
    explicit GameInfoModel(HangarId id) : hangarId(id) {}

    bool HasVisitedHangar() const { return lastVisitedDateUtc != engine::DateTime::MinValue; }
    /// The mission's number, counted from 0.
    int RealLevel() const { return level - MinimumLevel; }

    static void Describe(auto& self, auto& fields)
    {
        fields("saveId", self.saveId);
        fields("HangarId", self.hangarId);
        fields("CurrentObjective", self.currentObjective);
        fields("CurrentRocketBuildObjective", self.currentRocketBuildObjective);
        fields("Level", self.level, engine::Within{MinimumLevel, MaximumLevel});
        fields("LastGameTime", self.lastGameTime);
        fields("ClaimedIdleReward", self.claimedIdleReward);
        fields("Elevator", self.elevator);
        fields("Deliver", self.deliver);
        fields("Floors", self.floors);
        fields("RocketSave", self.rocketSave);
        fields("HangarResearches", self.hangarResearches);
        fields("superWorkerId", self.superWorkerId);
        fields("productionBottlenecked", self.productionBottlenecked);
        fields("lastVisitedDateUtc", self.lastVisitedDateUtc);
        fields("owedIdleReward", self.owedIdleReward);
    }
    /// A floor's number is its place in the list.
    void Mend();
};

} // namespace core
