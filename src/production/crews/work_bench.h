#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "foundation/number/number.h"

#include <glm/vec3.hpp>

#include <vector>

namespace production {

class BaseWorkArea;

/// A spot where one worker stands at a bench. Spots come in pairs, one at each end of a worker's lane.
class WorkBenchPivot : public engine::Component {
public:
    /// Makes the two each other's partner.
    void PairWith(WorkBenchPivot& partner);
    WorkBenchPivot* Pair() const { return pair.Get(); }

    bool InUse() const { return inUse; }
    // These take and free the whole lane.
    void SelectPivot() { MarkLane(true); }
    void ReleasePivot() { MarkLane(false); }

    glm::vec3 Position() const;

private:
    void MarkLane(bool used);

    engine::Ref<WorkBenchPivot> pair;
    bool inUse = false;
};

/// A place that holds goods; the only stores of the production chain.
class WorkBench : public engine::Component {
public:
    enum class BenchType { Source, Sink };

    /// Set by whoever makes the bench.
    BenchType type = BenchType::Source;
    bool infiniteSource = false; // never runs out
    bool infiniteSink = false;   // holds nothing, but reports what is put down

    /// The new load; from an endless sink the amount that was put down.
    engine::Event<const foundation::Number&> OnChange;

    void Setup(BaseWorkArea& area, const foundation::Number& load);
    void SubtractLoad(const foundation::Number& load);
    void IncrementLoad(const foundation::Number& load);
    void EmptyCurrentLoad();

    /// The area that set the bench up last: two areas share the one at the elevator's foot.
    BaseWorkArea* WorkArea() const { return workArea.Get(); }
    int FloorNumber() const { return floorNumber; }
    int FloorLevel() const { return floorLevel; }
    void UpgradeWorkbench(int levels) { floorLevel += levels; }

    const foundation::Number& CurrentLoad() const { return currentLoad; }
    foundation::Number AvailableCapacityLoad() const { return foundation::Number::Infinity - currentLoad; }
    bool IsEmpty() const;

    std::vector<WorkBenchPivot*> WorkStationPivots() const;
    glm::vec3 GetRandomPivotPosition() const;

private:
    engine::Ref<BaseWorkArea> workArea;
    int floorNumber = 0;
    int floorLevel = 0;
    foundation::Number currentLoad;
};

} // namespace production
