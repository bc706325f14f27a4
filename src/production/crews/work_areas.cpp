#include "production/crews/work_areas.h"

#include "core/tutorial_progress.h"
#include "engine/scene/object.h"
#include "foundation/random/random_provider.h"
#include "production/crews/elevator_worker.h"
#include "production/crews/engineer_worker.h"
#include "production/crews/work_bench.h"
#include "production/mission/mission.h"

#include <glm/geometric.hpp>

#include <algorithm>

namespace production {

namespace {

float SomewhereOnTheWay()
{
    return foundation::RandomProvider::Instance().Value();
}

} // namespace

Worker& DelivererWorkArea::AddWorkerTo(engine::Object& object)
{
    return object.Add<Worker>();
}

void DelivererWorkArea::PlaceWorker(Worker& worker)
{
    PlaceBetweenBenches(worker, SomewhereOnTheWay());
}

Worker& EngineerWorkArea::AddWorkerTo(engine::Object& object)
{
    return object.Add<EngineerWorker>();
}

void EngineerWorkArea::PlaceWorker(Worker& worker)
{
    // The player's very first engineer comes in where everybody can see him.
    PlaceBetweenBenches(worker, core::Tutorial().IsStepComplete(core::TutorialStepId::HireEngineer)
                                    ? SomewhereOnTheWay()
                                    : 0.4f);
}

Worker& ElevatorWorkArea::AddWorkerTo(engine::Object& object)
{
    auto& worker = object.Add<ElevatorWorker>();
    worker.OnLoadChange.Always([this](const foundation::Number& load) {
        RecordGoods();
        OnLoadChange(load);
    });
    worker.OnWorkAreaUnreachable.Always([this] { OnWorkAreaUnreachable(); });
    return worker;
}

void ElevatorWorkArea::AddWorkbench(WorkBench& bench)
{
    const glm::vec3 foot = WorkBenchSource()->Owner().WorldPosition();
    const auto distance = [&](const engine::Ref<WorkBench>& to) {
        return glm::distance(to->Owner().WorldPosition(), foot);
    };
    workBenches.insert(std::ranges::upper_bound(workBenches, distance(bench), {}, distance), bench);
    subscriptions += bench.OnChange.Subscribe([this](const foundation::Number&) {
        if (autoWork) {
            MakeWorkersWork();
        }
    });
}

bool ElevatorWorkArea::IsServed(const WorkBench& bench) const
{
    return !bench.WorkArea()->IsLocked() ||
           (firstFloorServed.IsHeld() && bench.WorkArea()->FloorNumber() == 0);
}

std::vector<BaseWorkArea*> WorkAreasOf(const production::Mission& mission)
{
    std::vector<BaseWorkArea*> all{mission.deliverer.Get(), mission.elevator.Get()};
    for (const auto& area : mission.engineers) {
        all.push_back(area.Get());
    }
    return all;
}

BaseWorkArea* FindWorkArea(const production::Mission& mission, const core::Floor& record)
{
    if (&record == &mission.elevator->FloorData()) {
        return mission.elevator.Get();
    }
    if (&record == &mission.deliverer->FloorData()) {
        return mission.deliverer.Get();
    }
    const auto floor = static_cast<std::size_t>(record.floorNumber);
    return floor < mission.engineers.size() ? mission.engineers[floor].Get() : nullptr;
}

} // namespace production
