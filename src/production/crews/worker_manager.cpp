#include "production/crews/worker_manager.h"

#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "production/crews/base_work_area.h"
#include "production/crews/work_bench.h"
#include "production/crews/worker.h"
#include "production/leaders/leader.h"
#include "production/mission/mission.h"

#include <algorithm>

namespace production {

using economy::WorkerInfo;

void WorkAreaWorkerManager::Initialize()
{
    subscriptions += area.Mission().info->OnSuperWorkerChange.Subscribe([this] {
        Clear();
        FillMissingWorkers();
    });
    subscriptions += area.OnLevelUpgrade.Subscribe([this](int) { FillMissingWorkers(); });
    subscriptions += area.OnUnlock.Subscribe([this] { FillMissingWorkers(); });
    const std::size_t saved = area.FloorData().activeWorkers.size();
    if (saved > static_cast<std::size_t>(area.SlotsCount())) {
        engine::Log::Warning("Worker count inconsistency. Persistence has {} while balance allows {}.", saved,
                             area.SlotsCount());
    }
    FillMissingWorkers();
}

void WorkAreaWorkerManager::FillMissingWorkers()
{
    if (area.IsLocked()) {
        return;
    }
    while (area.FreeSlotsCount() > 0) {
        const WorkerInfo* worker = ChooseWorker(workers.size());
        if (!worker) {
            engine::Log::Error("The leader's team has nobody for work area kind {}",
                               static_cast<int>(area.Workstation()));
            return;
        }
        Add(*worker);
    }
}

// The one who had the place before, else somebody who isn't here yet.
const WorkerInfo* WorkAreaWorkerManager::ChooseWorker(std::size_t slot) const
{
    const economy::SuperWorkerTeam& team = area.Mission().info->SuperWorker().Team();
    const auto& saved = area.FloorData().activeWorkers;
    if (slot < saved.size()) {
        if (const WorkerInfo* known = team.FindWorker(saved[slot], area.Workstation())) {
            return known;
        }
    }
    std::vector<std::string> atWork;
    for (const engine::Ref<Worker>& worker : workers) {
        atWork.push_back(worker->Info().id);
    }
    const WorkerInfo* someone = team.GetRandomWorker(atWork, area.Workstation());
    // A short roster sends its people twice.
    return someone ? someone : team.GetRandomWorker({}, area.Workstation());
}

void WorkAreaWorkerManager::Add(const WorkerInfo& info)
{
    const std::size_t slot = workers.size();
    Worker& worker = area.AddWorkerTo(engine::Object::Create("Worker", &area.Owner()));
    workers.emplace_back(worker);
    auto& saved = area.FloorData().activeWorkers;
    saved.resize(std::max(saved.size(), slot + 1));
    saved[slot] = info.id;
    worker.Setup(area, info, static_cast<int>(slot));
    area.HandleWorkerCreated(worker);
}

void WorkAreaWorkerManager::Clear()
{
    for (const engine::Ref<Worker>& worker : workers) {
        if (worker) {
            worker->ReleaseWorkbenchPivots();
            worker->Owner().SetActive(false);
            worker->Owner().Destroy();
        }
    }
    workers.clear();
    area.source->Setup(area, area.floor->sourceWorkBenchLoad); // what they had in hand lies there again
    area.FloorData().activeWorkers.clear();
    area.OnWorkersCleared();
}

} // namespace production
