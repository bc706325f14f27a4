#pragma once

#include "production/crews/worker.h"

#include <vector>

namespace production {

class ElevatorWorkArea;

/// Rides in the cage: takes a load at the foot, leaves every floor its share on the way up, comes down in one
/// go.
class ElevatorWorker : public Worker {
public:
    ElevatorWorker() { movesOnlyUpAndDown = true; }

    engine::Event<const foundation::Number&> OnLoadChange;
    engine::Event<> OnWorkAreaUnreachable;

    void Setup(BaseWorkArea& workArea, const economy::WorkerInfo& workerInfo, int index) override;
    void SetWorkbenchPivots() override;

    /// For a full load. Where he unloads less, he needs less.
    float UnloadTime() const override;
    /// The part of the load in hand that is meant for a floor.
    foundation::Number GetCapacityByFloor(int floor) const;

protected:
    bool HasWork() const override;
    engine::Routine DoInitialWork() override { return DoWork(); }
    engine::Routine DoWork() override;
    void OnSourceWork(WorkBench& bench) override;
    void OnSinkWork(WorkBench& bench) override;
    float WalkTime() const override;

private:
    /// How much of his load a floor can use.
    foundation::Number NeedOf(const WorkBench& floor) const;

    engine::Ref<ElevatorWorkArea> elevator;
    int destinationIndex = 0;
    int stops = 0; // on this way up
    std::vector<foundation::Number> floorCapacities;
};

/// Shares a load out: the lowest floors first, each as much as it needs.
std::vector<foundation::Number> CalculateFloorsCapacities(const foundation::Number& load,
                                                          const std::vector<foundation::Number>& needs);

} // namespace production
