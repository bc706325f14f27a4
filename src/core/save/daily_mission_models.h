#pragma once

#include "core/save/record_list.h"
#include "engine/data/date_json.h"
#include "engine/data/new_id.h"
#include "engine/scene/now.h"

#include <string>
#include <vector>

namespace core {

struct DefinedDailyMission {
    std::string missionInstanceId = engine::NewGuid();
    std::string missionId;
    int objective = 0;
    int progress = 0;
    int hardCurrencyReward = 0; // 0 when it pays an item
    std::vector<std::string> rewardIds;
    engine::DateTime startDate = engine::UtcNow();

    static void Describe(auto& self, auto& fields)
    {
        fields("missionInstanceId", self.missionInstanceId);
        fields("missionId", self.missionId);
        fields("objective", self.objective);
        fields("progress", self.progress);
        fields("hardCurrencyReward", self.hardCurrencyReward);
        fields("rewardIds", self.rewardIds);
        fields("startDate", self.startDate);
    }
};

struct PlayerMissionsModel {
    RecordList<DefinedDailyMission> dailyMissions;
    std::vector<engine::DateTime> dailyMissionsCooldownDates; // ascending
    // A day back, so that the first replacement is free.
    engine::DateTime dailyMissionFreeReplaceDate = engine::UtcNow().AddDays(-1);
    bool hasVisitedMissionCenter = false;
    int completedMissionCount = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("dailyMissions", self.dailyMissions);
        fields("dailyMissionsCooldownDates", self.dailyMissionsCooldownDates);
        fields("dailyMissionFreeReplaceDate", self.dailyMissionFreeReplaceDate);
        fields("hasVisitedMissionCenter", self.hasVisitedMissionCenter);
        fields("completedMissionCount", self.completedMissionCount);
    }
};

} // namespace core
