#pragma once

#include "core/types/currency_type.h"

#include <string>

namespace economy {

/// Names are localisation terms.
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

// The records below only say in which column of each table a value stands.

struct GameBaseValuesCSV : GameBaseValues {
    static void Columns(auto& self, auto& column)
    {
        column(0, self.hangarId);
        column(1, self.baseResourcesGoal);
        column(2, self.hangarName);
        column(3, self.rocketsToUnlock);
        column(4, self.planetName);
        column(5, self.regionId);
        column(6, self.regionName);
        column(7, self.payloadCostFactor);
        column(8, self.resourceType);
        column(9, self.researchCostFactor);
        column(10, self.unlockCost);
    }
};

struct SeasonGameBaseValuesCSV : GameBaseValues {
    static void Columns(auto& self, auto& column)
    {
        column(0, self.hangarId);
        column(1, self.startingFloorCount);
        column(2, self.hangarName);
        column(3, self.rocketsToUnlock);
        column(4, self.researchCostFactor);
        column(5, self.seasonName);
    }
};

struct GameCommonCSV : GameCommonValues {
    static void Columns(auto& self, auto& column)
    {
        column(0, self.mission);
        column(1, self.multiplierResourcesGoal);
        column(2, self.multiplierUnlockCost);
        column(3, self.artifactResourcesReward);
    }
};

struct SeasonGameCommonCSV : GameCommonValues {
    static void Columns(auto& self, auto& column)
    {
        column(0, self.mission);
        column(1, self.floorCost);
    }
};

} // namespace economy
