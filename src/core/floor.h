#pragma once

#include "foundation/number/number.h"

#include <string>
#include <vector>

namespace core {

// What is saved of one work area: the deliverer, the elevator or one platform of engineers.
struct Floor {
    Floor() = default;
    explicit Floor(int number) : floorNumber(number) {}

    int level = 1;
    int floorNumber = 0; // from 0 up; the deliverer and the elevator have 0
    std::vector<std::string> activeWorkers;
    bool locked = true;
    foundation::Number sinkWorkBenchLoad;
    foundation::Number sourceWorkBenchLoad;

    void Upgrade(int levels) { level += levels; }

    static void Describe(auto& self, auto& fields)
    {
        fields("Level", self.level);
        fields("FloorNumber", self.floorNumber);
        fields("activeWorkers", self.activeWorkers);
        fields("locked", self.locked);
        fields("SinkWorkBenchLoad", self.sinkWorkBenchLoad);
        fields("SourceWorkBenchLoad", self.sourceWorkBenchLoad);
    }
};

} // namespace core
