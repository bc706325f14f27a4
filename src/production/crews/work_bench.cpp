#include "production/crews/work_bench.h"

#include "engine/scene/object.h"
#include "foundation/number/mathn.h"
#include "foundation/random/random_provider.h"
#include "production/crews/base_work_area.h"

namespace production {

using foundation::Number;

void WorkBenchPivot::PairWith(WorkBenchPivot& partner)
{
    pair = partner;
    partner.pair = *this;
}

glm::vec3 WorkBenchPivot::Position() const
{
    return Owner().WorldPosition();
}

void WorkBenchPivot::MarkLane(bool used)
{
    for (WorkBenchPivot* pivot = this; pivot && pivot->inUse != used; pivot = pivot->Pair()) {
        pivot->inUse = used;
    }
}

void WorkBench::Setup(BaseWorkArea& area, const Number& load)
{
    workArea = area;
    floorNumber = area.FloorNumber();
    floorLevel = area.Level();
    currentLoad = infiniteSource ? Number::Infinity : infiniteSink ? Number::Zero : load;
}

void WorkBench::SubtractLoad(const Number& load)
{
    if (!infiniteSource) {
        currentLoad -= load;
        OnChange(currentLoad);
    }
}

void WorkBench::IncrementLoad(const Number& load)
{
    if (infiniteSink) {
        OnChange(load);
    } else {
        currentLoad += load;
        OnChange(currentLoad);
    }
}

void WorkBench::EmptyCurrentLoad()
{
    if (!infiniteSource) {
        currentLoad = Number::Zero;
        OnChange(currentLoad);
    }
}

bool WorkBench::IsEmpty() const
{
    return foundation::Mathn::IsApproximatelyZero(currentLoad);
}

std::vector<WorkBenchPivot*> WorkBench::WorkStationPivots() const
{
    return Owner().FindAll<WorkBenchPivot>();
}

glm::vec3 WorkBench::GetRandomPivotPosition() const
{
    const auto pivots = WorkStationPivots();
    if (pivots.empty()) {
        return Owner().WorldPosition();
    }
    return pivots[foundation::RandomProvider::Instance().Range(0, static_cast<int>(pivots.size()))]
        ->Position();
}

} // namespace production
