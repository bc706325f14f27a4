#pragma once

#include "progression/counters/deeds.h"

#include <string>
#include <string_view>
#include <vector>

namespace progression {

enum class MissionDifficulty { Easy = 1, Medium, Hard, VeryHard };

struct DailyMission {
    std::string id;
    std::string missionNumber; // what is to be done; nobody is asked for the same thing twice at a time
    std::string missionName;   // terms
    std::string missionDescription;
    MissionDifficulty difficulty = MissionDifficulty::Easy;
    std::string rewardId;
    int baseObjective = 0; // for each hangar of the player, where the mission is dynamic
    int minObjectiveRange = 0;
    int maxObjectiveRange = 0;
    bool isDynamic = false;

    /// None for a number that the game can't count.
    Deed counts = Deed::None;

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("missionNumber", self.missionNumber);
        fields("missionName", self.missionName);
        fields("missionDescription", self.missionDescription);
        fields("difficulty", self.difficulty);
        fields("rewardId", self.rewardId);
        fields("baseObjective", self.baseObjective);
        fields("minObjectiveRange", self.minObjectiveRange);
        fields("maxObjectiveRange", self.maxObjectiveRange);
        fields("isDynamic", self.isDynamic);
    }
    void AfterRead();
};

struct DailyMissionTable {
    static constexpr std::string_view Path = "DailyMissions";

    std::vector<DailyMission> missions;
    /// What any of them counts: the other deeds, among them every coin that comes in, are none of their
    /// business.
    Deed counts = Deed::None;

    static void Describe(auto& self, auto& fields) { fields("missions", self.missions); }
    void AfterRead();
};

struct MissionReward {
    std::string id;
    int minCredits = 0;
    int maxCredits = 0;
    float batteryDropRate = 0; // chances, from 0 to 1
    float cardDropRate = 0;
    std::string batteryDropTableId;
    std::string crateDropTableId;

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("minCredits", self.minCredits);
        fields("maxCredits", self.maxCredits);
        fields("batteryDropRate", self.batteryDropRate);
        fields("cardDropRate", self.cardDropRate);
        fields("batteryDropTableId", self.batteryDropTableId);
        fields("crateDropTableId", self.crateDropTableId);
    }
};

struct MissionRewardTable {
    static constexpr std::string_view Path = "DailyMissionsRewards";

    std::vector<MissionReward> rewards;

    static void Describe(auto& self, auto& fields) { fields("rewards", self.rewards); }
};

/// How difficult the next mission is, by the difficulties of those that the player has, added up.
struct MissionChance {
    int currentDifficultySum = 0;
    float easyChance = 0;
    float mediumChance = 0;
    float hardChance = 0;
    float veryHardChance = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("currentDifficultySum", self.currentDifficultySum);
        fields("easyChance", self.easyChance);
        fields("mediumChance", self.mediumChance);
        fields("hardChance", self.hardChance);
        fields("veryHardChance", self.veryHardChance);
    }
};

struct MissionChanceTable {
    static constexpr std::string_view Path = "DailyMissionsChances";

    std::vector<MissionChance> missionChances;

    static void Describe(auto& self, auto& fields) { fields("missionChances", self.missionChances); }
};

/// None for a mission that the game no longer has, or can't count.
const DailyMission* FindDailyMission(std::string_view id);

} // namespace progression
