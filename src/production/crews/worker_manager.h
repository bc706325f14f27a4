#pragma once

#include "economy/leaders/leader_config.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"

#include <vector>

namespace production {

class BaseWorkArea;
class Worker;

/// Hires and dismisses the crew of one work area. Who they are comes from the team of the hangar's leader.
class WorkAreaWorkerManager {
public:
    explicit WorkAreaWorkerManager(BaseWorkArea& workArea) : area(workArea) {}

    void Initialize();
    /// Hires up to the number that the area's level allows; nobody while the area is locked.
    void FillMissingWorkers();
    /// From now on nobody comes, whoever leads the hangar.
    void StopHiring() { subscriptions.Clear(); }
    const std::vector<engine::Ref<Worker>>& Workers() const { return workers; }

private:
    const economy::WorkerInfo* ChooseWorker(std::size_t slot) const;
    void Add(const economy::WorkerInfo& worker);
    void Clear();

    BaseWorkArea& area;
    std::vector<engine::Ref<Worker>> workers;
    engine::Subscriptions subscriptions;
};

} // namespace production
