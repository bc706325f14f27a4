#pragma once

#include "foundation/number/number.h"

#include <string>
#include <vector>

namespace core {

/// The worker slots of old saves. Only migrations read them.
struct WorkerModel {
    std::string itemInstanceId;
    std::string defaultWorkerId;
    bool hasValue = false;

    static void Describe(auto& self, auto& fields)
    {
        fields("ItemInstanceId", self.itemInstanceId);
        fields("defaultWorkerId", self.defaultWorkerId);
        fields("hasValue", self.hasValue);
    }
};
struct WorkerInfoObsolete {
    WorkerModel model;

    static void Describe(auto& self, auto& fields) { fields("model", self.model); }
};

/// What is saved of one work area: the deliverer, the elevator or one platform of engineers.
struct Floor {
    Floor() = default;
    explicit Floor(int number) : floorNumber(number) {}

    int level = 1;
    int floorNumber = 0; // from 0 up; the deliverer and the elevator have 0
    std::vector<std::string> activeWorkers;
    bool locked = true;
    foundation::Number sinkWorkBenchLoad;
    foundation::Number sourceWorkBenchLoad; // with what the crew has taken from there and still carries
    std::vector<WorkerInfoObsolete> workers;
    int incidents = 0; // that hold it up; they aren't saved

    void Upgrade(int levels) { level += levels; }

    static void Describe(auto& self, auto& fields)
    {
        fields("Level", self.level);
        fields("FloorNumber", self.floorNumber);
        fields("activeWorkers", self.activeWorkers);
        fields("locked", self.locked);
        fields("SinkWorkBenchLoad", self.sinkWorkBenchLoad);
        fields("SourceWorkBenchLoad", self.sourceWorkBenchLoad);
        fields("Workers", self.workers);
    }
};

} // namespace core
