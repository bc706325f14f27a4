/*
 * Describes how far a player has come, as one value that can be compared and turned into JSON.
 * Circle uploads the player's own, downloads those of friends and stores them in its file, so a
 * field renamed in Describe no longer matches what lies in either place.
 */
#pragma once

#include "core/types/hangar_id.h"
#include "foundation/number/number.h"

#include <string>

namespace services {

struct SeasonProgress {
    std::string seasonId;
    int workstationLevels = 0;

    friend bool operator==(const SeasonProgress&, const SeasonProgress&) = default;

    static void Describe(auto& self, auto& fields)
    {
        fields("seasonId", self.seasonId);
        fields("workstationLevels", self.workstationLevels);
    }
};

/// What friends see of each other's game; this very record lies on the server.
struct PlayerProgress {
    foundation::Number production; ///< a second, in all places together
    foundation::Number lifetimeSoftCurrency;
    core::HangarId hangarMax;
    int rocketsLaunched = 0;
    int openedLootBoxCount = 0;
    int researchCount = 0;
    int superWorkerCount = 0;
    // Also goes out as the score for the board of that name.
    int workstationLevels = 0;
    int missionsCompleted = 0;
    // May name a portrait that this version lacks; KnownFriends asks for the one to show.
    std::string portraitId;
    SeasonProgress seasonStats;

    // Circle compares persons through this to decide whether to announce a change, so a new member
    // counts there too.
    friend bool operator==(const PlayerProgress&, const PlayerProgress&) = default;

    static void Describe(auto& self, auto& fields)
    {
        fields("production", self.production);
        fields("lifetimeSoftCurrency", self.lifetimeSoftCurrency);
        fields("hangarMax", self.hangarMax);
        fields("rocketsLaunched", self.rocketsLaunched);
        fields("openedLootBoxCount", self.openedLootBoxCount);
        fields("researchCount", self.researchCount);
        fields("superWorkerCount", self.superWorkerCount);
        fields("workstationLevels", self.workstationLevels);
        fields("missionsCompleted", self.missionsCompleted);
        fields("portraitId", self.portraitId);
        fields("seasonStats", self.seasonStats);
    }
};

} // namespace services
