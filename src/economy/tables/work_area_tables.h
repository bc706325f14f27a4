#pragma once

#include <string>

namespace economy {

/// A range of levels that share their times, crew and growth; it ends where the next one starts.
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

// The records below only say in which column of each table a value stands.

struct EngineerCommonCSV : WorkAreaBand {
    static void Columns(auto& self, auto& column)
    {
        column(0, self.level);
        column(1, self.loadTime);
        column(2, self.tripTime);
        column(3, self.unloadTime);
        column(4, self.workerCount);
        column(5, self.costMultiplier);
        column(6, self.capacityMultiplier);
        column(7, self.bonusCapacityMultiplier);
        column(8, self.hardCurrencyPerBoost);
    }
};

struct DelivererCommonCSV : WorkAreaBand {
    static void Columns(auto& self, auto& column)
    {
        column(0, self.level);
        column(1, self.loadTime);
        column(2, self.tripTime);
        column(3, self.costMultiplier);
        column(4, self.capacityMultiplier);
        column(5, self.workerCount);
        column(6, self.hardCurrencyPerBoost);
    }
};

struct ElevatorCommonCSV : WorkAreaBand {
    static void Columns(auto& self, auto& column)
    {
        column(0, self.level);
        column(1, self.loadTime);
        column(2, self.tripTime);
        column(3, self.unloadTime);
        column(4, self.costMultiplier);
        column(5, self.capacityMultiplier);
        column(6, self.hardCurrencyPerBoost);
    }
};

struct EngineerBaseValuesCSV : WorkAreaBaseValues {
    static void Columns(auto& self, auto& column)
    {
        column(0, self.hangarId);
        column(1, self.baseCost);
        column(2, self.baseCapacity);
        column(3, self.costPerFloor);
        column(4, self.capacityPerFloor);
    }
};

/// Deliverers and elevators.
struct GroundBaseValuesCSV : WorkAreaBaseValues {
    static void Columns(auto& self, auto& column)
    {
        column(0, self.hangarId);
        column(1, self.baseCost);
        column(2, self.baseCapacity);
    }
};

} // namespace economy
