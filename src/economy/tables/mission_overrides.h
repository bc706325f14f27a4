#pragma once

#include "core/types/hangar_id.h"

#include <string>
#include <vector>

namespace economy {

// Remote changes to the goals and payload prices of missions.

/// Replaces both values of one mission.
struct MissionOverride {
    std::string hangar;
    int mission = 0;
    double goal = 0;
    double payload = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("hangar", self.hangar);
        fields("mission", self.mission);
        fields("goal", self.goal);
        fields("payload", self.payload);
    }
};

struct BalanceOverrideRemoteConfig {
    std::vector<MissionOverride> entries;

    /// The first sound entry for the mission, or none.
    const MissionOverride* Find(core::HangarId hangar, int mission) const;

    static void Describe(auto& self, auto& fields) { fields("entries", self.entries); }
};

/// Scales both values of every mission of a hangar.
struct HangarGoalMultiplier {
    std::string hangarId;
    float goalMultiplier = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("hangarId", self.hangarId);
        fields("goalMultiplier", self.goalMultiplier);
    }
};

struct GameBalanceRemoteConfig {
    std::vector<HangarGoalMultiplier> entries;

    const HangarGoalMultiplier* Find(core::HangarId hangar) const;

    static void Describe(auto& self, auto& fields) { fields("entries", self.entries); }
};

} // namespace economy
