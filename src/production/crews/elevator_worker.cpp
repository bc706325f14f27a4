#include "production/crews/elevator_worker.h"

#include "engine/scene/object.h"
#include "foundation/number/mathn.h"
#include "production/crews/work_areas.h"
#include "production/crews/work_bench.h"

#include <algorithm>

namespace production {

using engine::Routine;
using foundation::Number;
using foundation::Mathn::IsApproximatelyZero;

namespace {

// What a floor gets at once, in loads of its whole crew.
constexpr float LoadsPerDelivery = 2.1f;

Number DropFractions(const Number& amount)
{
    return amount.PowerValue() < 0 ? Number::Zero : amount;
}

} // namespace

std::vector<Number> CalculateFloorsCapacities(const Number& load, const std::vector<Number>& needs)
{
    std::vector<Number> shares;
    Number rest = load;
    for (const Number& need : needs) {
        const Number share = foundation::Mathn::Min(rest, need);
        rest -= share;
        shares.push_back(DropFractions(share));
    }
    return shares;
}

void ElevatorWorker::Setup(BaseWorkArea& workArea, const economy::WorkerInfo& workerInfo, int index)
{
    elevator = static_cast<ElevatorWorkArea&>(workArea);
    const glm::vec3 shaft = Owner().WorldPosition();
    Worker::Setup(workArea, workerInfo, index);
    Owner().SetWorldPosition({shaft.x, Owner().WorldPosition().y, shaft.z});
}

void ElevatorWorker::SetWorkbenchPivots()
{
    // He stands in the cage and takes nobody's place at the bench.
    const auto pivots = elevator->WorkBenchSource()->WorkStationPivots();
    sourcePivot = pivots.empty() ? nullptr : pivots.front();
}

float ElevatorWorker::UnloadTime() const
{
    const float share = (GetCapacityByFloor(destinationIndex) / LoadCapacity()).ToSingle();
    return Worker::UnloadTime() * share;
}

Number ElevatorWorker::GetCapacityByFloor(int floor) const
{
    const auto index = static_cast<std::size_t>(floor);
    return index < floorCapacities.size() ? floorCapacities[index] : Number::Zero;
}

float ElevatorWorker::WalkTime() const
{
    // Up takes as long as down, however far his load reaches: each stop costs its part.
    const float wholeWay = Worker::WalkTime();
    return goingToCollect ? wholeWay : wholeWay / static_cast<float>(std::max(1, stops));
}

bool ElevatorWorker::HasWork() const
{
    return !elevator->WorkBenchSource()->IsEmpty();
}

Routine ElevatorWorker::DoWork()
{
    goingToCollect = true;
    co_await WorkOnSource();
    goingToCollect = false;
    for (std::size_t i = 0; i < elevator->Workbenches().size() && !IsApproximatelyZero(currentLoad); ++i) {
        const engine::Ref<WorkBench> bench = elevator->Workbenches()[i];
        if (elevator->IsServed(*bench)) {
            destinationIndex = static_cast<int>(i);
            const auto pivots = bench->WorkStationPivots();
            co_await WorkOnSink(bench, pivots.empty() ? nullptr : pivots.front());
        }
    }
    goingToCollect = true;
    OnLoadChange(currentLoad);
    co_await GoToBench(elevator->WorkBenchSource(), sourcePivot);
    CompleteCycle();
}

Number ElevatorWorker::NeedOf(const WorkBench& floor) const
{
    const BaseWorkArea& engineers = *floor.WorkArea();
    if (engineers.FloorData().incidents > 0) {
        return Number::One; // the others can use the rest
    }
    const Number untilHeReturns =
        engineers.Balance().GetTotalCapacity(std::max(1, engineers.WorkerCount())) * LoadsPerDelivery;
    // What piles up there keeps the floors above waiting. Never nothing, since there he turns back.
    const Number room =
        std::clamp(untilHeReturns * 2 - floor.CurrentLoad(), untilHeReturns * 0.25, untilHeReturns);
    // His bonus makes more of it. Less than one isn't worth a stop.
    return std::max(room / Number(elevator->Factors().production), Number::One);
}

void ElevatorWorker::OnSourceWork(WorkBench& bench)
{
    Worker::OnSourceWork(bench);
    std::vector<Number> needs;
    for (const engine::Ref<WorkBench>& floor : elevator->Workbenches()) {
        needs.push_back(NeedOf(*floor));
    }
    floorCapacities = CalculateFloorsCapacities(currentLoad, needs);
    stops = 0;
    for (std::size_t i = 0; i < floorCapacities.size(); ++i) {
        stops += elevator->IsServed(*elevator->Workbenches()[i]) && !IsApproximatelyZero(floorCapacities[i]);
    }
    OnLoadChange(currentLoad);
}

void ElevatorWorker::OnSinkWork(WorkBench& bench)
{
    const Number share = GetCapacityByFloor(destinationIndex);
    currentLoad = DropFractions(foundation::Mathn::Max(Number::Zero, currentLoad - share));
    const int last = static_cast<int>(floorCapacities.size()) - 1;
    if (IsApproximatelyZero(GetCapacityByFloor(std::min(destinationIndex + 1, last)))) {
        currentLoad = Number::Zero;
        OnWorkAreaUnreachable();
    }
    OnLoadChange(currentLoad);
    bench.IncrementLoad(share * static_cast<double>(elevator->Factors().production));
}

} // namespace production
