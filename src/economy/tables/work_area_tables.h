#pragma once

#include <string>

namespace economy {

// A range of levels that share their times, crew and growth; it ends where the next one starts.
struct WorkAreaBand {
    int level = 0;
    float loadTime = 0;
    float tripTime = 0;
    float unloadTime = 0;
    int workerCount = 1;
    double costMultiplier = 0;
    double capacityMultiplier = 0;
    double bonusCapacityMultiplier = 1; // once, at the first level
    int hardCurrencyPerBoost = 0;
};

struct WorkAreaBaseValues {
    std::string hangarId;
    double baseCost = 0;
    double baseCapacity = 0;
    double costPerFloor = 1;
    double capacityPerFloor = 1;
};

// The records below only say in which order the columns of each table stand.

struct EngineerCommonCSV : WorkAreaBand {
    static void Describe(auto& self, auto& columns)
    {
        columns("Level", self.level);
        columns("LoadTime", self.loadTime);
        columns("TripTime", self.tripTime);
        columns("UnloadTime", self.unloadTime);
        columns("WorkerCount", self.workerCount);
        columns("CostMultiplier", self.costMultiplier);
        columns("CapacityMultiplier", self.capacityMultiplier);
        columns("BonusCapacityMultiplier", self.bonusCapacityMultiplier);
        columns("HardCurrencyPerBoost", self.hardCurrencyPerBoost);
    }
};

struct DelivererCommonCSV : WorkAreaBand {
    static void Describe(auto& self, auto& columns)
    {
        columns("Level", self.level);
        columns("LoadTime", self.loadTime);
        columns("TripTime", self.tripTime);
        columns("CostMultiplier", self.costMultiplier);
        columns("CapacityMultiplier", self.capacityMultiplier);
        columns("WorkerCount", self.workerCount);
        columns("HardCurrencyPerBoost", self.hardCurrencyPerBoost);
    }
};

struct ElevatorCommonCSV : WorkAreaBand {
    static void Describe(auto& self, auto& columns)
    {
        columns("Level", self.level);
        columns("LoadTime", self.loadTime);
        columns("TripTime", self.tripTime);
        columns("UnloadTime", self.unloadTime);
        columns("CostMultiplier", self.costMultiplier);
        columns("CapacityMultiplier", self.capacityMultiplier);
        columns("HardCurrencyPerBoost", self.hardCurrencyPerBoost);
    }
};

struct EngineerBaseValuesCSV : WorkAreaBaseValues {
    static void Describe(auto& self, auto& columns)
    {
        columns("HangarId", self.hangarId);
        columns("BaseCostFirstFloor", self.baseCost);
        columns("BaseCapacityFirstFloor", self.baseCapacity);
        columns("MultiplierCostNewFloor", self.costPerFloor);
        columns("MultiplierCapacityNewFloor", self.capacityPerFloor);
    }
};

// Deliverers and elevators.
struct GroundBaseValuesCSV : WorkAreaBaseValues {
    static void Describe(auto& self, auto& columns)
    {
        columns("HangarId", self.hangarId);
        columns("BaseCost", self.baseCost);
        columns("BaseCapacity", self.baseCapacity);
    }
};

} // namespace economy
