#pragma once

#include "core/currency_type.h"

#include <string>

namespace economy {

// Names are localisation terms.
struct GameBaseValues {
    std::string hangarId;
    double baseResourcesGoal = 0;
    std::string hangarName;
    int rocketsToUnlock = 0;
    std::string planetName;
    int regionId = 0;
    std::string regionName;
    int payloadCostFactor = 0;
    core::ArtifactResource resourceType = core::ArtifactResource::Water;
    double researchCostFactor = 0;
    double unlockCost = 0;
    int startingFloorCount = 0;
    std::string seasonName;
};

struct GameCommonValues {
    int mission = 0;
    double multiplierResourcesGoal = 0;
    double multiplierUnlockCost = 0;
    int artifactResourcesReward = 0;
    double floorCost = 0;
};

// The records below only say in which order the columns of each table stand.

struct GameBaseValuesCSV : GameBaseValues {
    static void Describe(auto& self, auto& columns)
    {
        columns("hangarId", self.hangarId);
        columns("baseResourcesGoal", self.baseResourcesGoal);
        columns("hangarName", self.hangarName);
        columns("rocketsToUnlock", self.rocketsToUnlock);
        columns("planetName", self.planetName);
        columns("regionId", self.regionId);
        columns("regionName", self.regionName);
        columns("payloadCostFactor", self.payloadCostFactor);
        columns("resourceType", self.resourceType);
        columns("researchCostFactor", self.researchCostFactor);
        columns("unlockCost", self.unlockCost);
    }
};

struct SeasonGameBaseValuesCSV : GameBaseValues {
    static void Describe(auto& self, auto& columns)
    {
        columns("hangarId", self.hangarId);
        columns("startingFloorCount", self.startingFloorCount);
        columns("hangarName", self.hangarName);
        columns("rocketsToUnlock", self.rocketsToUnlock);
        columns("researchCostFactor", self.researchCostFactor);
        columns("seasonName", self.seasonName);
    }
};

struct GameCommonCSV : GameCommonValues {
    static void Describe(auto& self, auto& columns)
    {
        columns("mission", self.mission);
        columns("multiplierResourcesGoal", self.multiplierResourcesGoal);
        columns("multiplierUnlockCost", self.multiplierUnlockCost);
        columns("artifactResourcesReward", self.artifactResourcesReward);
    }
};

struct SeasonGameCommonCSV : GameCommonValues {
    static void Describe(auto& self, auto& columns)
    {
        columns("mission", self.mission);
        columns("floorCost", self.floorCost);
    }
};

} // namespace economy
