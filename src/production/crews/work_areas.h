#pragma once

#include "engine/base/lock.h"
#include "production/crews/base_work_area.h"

#include <vector>

namespace production {

class ElevatorWorker;

/// Brings goods from the store to the foot of the elevator.
class DelivererWorkArea : public BaseWorkArea {
public:
    DelivererWorkArea() : BaseWorkArea(core::Workstation::Deliverer) {}

protected:
    Worker& AddWorkerTo(engine::Object& object) override;
    void PlaceWorker(Worker& worker) override;
};

/// One floor of engineers, who turn goods into money.
class EngineerWorkArea : public BaseWorkArea {
public:
    EngineerWorkArea() : BaseWorkArea(core::Workstation::Platform) {}

protected:
    Worker& AddWorkerTo(engine::Object& object) override;
    void PlaceWorker(Worker& worker) override;
};

/// Carries goods up and shares them out over the floors.
class ElevatorWorkArea : public BaseWorkArea {
public:
    ElevatorWorkArea() : BaseWorkArea(core::Workstation::Elevator) {}

    engine::Event<const foundation::Number&> OnLoadChange;
    /// Nothing was meant for the floors further up.
    engine::Event<> OnWorkAreaUnreachable;

    /// Adds the source bench of a floor; the nearest is served first.
    void AddWorkbench(WorkBench& bench);
    const std::vector<engine::Ref<WorkBench>>& Workbenches() const { return workBenches; }
    bool IsServed(const WorkBench& bench) const;

    /// While somebody holds one, he serves the first floor even before anybody works there.
    engine::LockSet firstFloorServed;

protected:
    Worker& AddWorkerTo(engine::Object& object) override;

private:
    std::vector<engine::Ref<WorkBench>> workBenches;
};

/// The deliverer, the elevator, then the floors from below.
std::vector<BaseWorkArea*> WorkAreasOf(const production::Mission& mission);

/// The work area of a saved record, or none.
BaseWorkArea* FindWorkArea(const production::Mission& mission, const core::Floor& record);

} // namespace production
