#include "screens/incident/incident_crew.h"

#include "engine/scene/object.h"
#include "foundation/data/enum.h"
#include "foundation/random/random_provider.h"
#include "production/crews/base_work_area.h"
#include "production/crews/work_bench.h"
#include "production/crews/worker.h"
#include "production/mission/mission.h"
#include "production/view/actor_places.h"

#include <array>

namespace ui {

using engine::Routine;
using production::Worker;

namespace {

foundation::RandomProvider& Chance()
{
    return foundation::RandomProvider::Instance();
}

// In the work area's own space. Who comes after the last one shares a place.
glm::vec3 PlaceOf(const Worker& worker, production::Pastime pastime)
{
    const auto& places = production::PlacesFor(pastime);
    return places[static_cast<std::size_t>(worker.SlotIndex()) % places.size()].at;
}

// From one bench to the other and back, faster than to work.
Routine RunAbout(Worker& worker)
{
    const production::BaseWorkArea& area = worker.WorkArea();
    for (bool toSource = worker.SlotIndex() % 2 == 0;; toSource = !toSource) {
        const production::WorkBench& bench = toSource ? *area.WorkBenchSource() : *area.WorkBenchSink();
        const glm::vec3 place = bench.GetRandomPivotPosition() - area.Owner().WorldPosition();
        const float seconds = std::max(2.4f, worker.RoundTripTime()) * Chance().Range(0.3f, 0.5f);
        co_await worker.MoveTo(place, seconds, Worker::Activity::Panic);
    }
}

// Rises, then turns slowly about his middle.
Routine Float(Worker& worker)
{
    constexpr float riseSeconds = 1.6f;
    constexpr double turnSeconds = 24;
    const glm::vec3 middle{0, 1.5f, 0};
    const glm::vec3 place = PlaceOf(worker, production::Pastime::Float);
    co_await worker.MoveTo(place, riseSeconds, Worker::Activity::Float);
    const float way = Chance().Value() >= 0.5f ? 360.0f : -360.0f;
    for (;;) {
        co_await engine::During{turnSeconds, [=, &worker](float share) {
                                    worker.Owner().SetAngles({0, 0, way * share});
                                    worker.Owner().SetPosition(place + middle -
                                                               worker.Owner().Rotation() * middle);
                                }};
    }
}

// Every second one dances the other way round.
Routine Dance(Worker& worker)
{
    co_await worker.MoveTo(PlaceOf(worker, production::Pastime::Dance), 0.8f, Worker::Activity::Walk);
    worker.Owner().SetScale({worker.SlotIndex() % 2 == 0 ? -1 : 1, 1, 1});
    worker.Perform(Worker::Activity::Dance);
}

// The cage slips, and is caught again.
Routine Slip(Worker& worker)
{
    const glm::vec3 place = worker.Owner().Position();
    for (;;) {
        co_await worker.MoveTo(place - glm::vec3(0, 0.35f, 0), 0.12f, Worker::Activity::Panic);
        co_await worker.MoveTo(place, 0.5f, Worker::Activity::Panic);
        co_await engine::Seconds{static_cast<double>(Chance().Range(0.3f, 1.2f))};
    }
}

Routine Land(Worker& worker)
{
    glm::vec3 floor = worker.Owner().Position();
    floor.y = 0;
    worker.Owner().SetAngles({});
    co_await worker.MoveTo(floor, 0.35f, Worker::Activity::Float);
    worker.Perform(Worker::Activity::Celebrate);
}

constexpr std::array Acts{RunAbout, Dance, RunAbout, Slip, Float}; // by IncidentKind
static_assert(Acts.size() == foundation::EnumCount<boosts::IncidentKind>);

} // namespace

IncidentCrew::IncidentCrew(production::BaseWorkArea& blocked, boosts::IncidentKind what)
    : area(blocked), kind(what)
{
    area->autoWork = false;
    const auto actAll = [this] {
        for (const engine::Ref<Worker>& worker : area->Workers()) {
            ActOut(*worker);
        }
    };
    actAll();
    subscriptions += area->OnWorkerCreated.Subscribe([this](Worker& worker) { ActOut(worker); });
}

IncidentCrew::~IncidentCrew()
{
    if (!area) {
        return;
    }
    area->autoWork = true;
    const bool isProducing = area->Mission().IsProducing();
    for (const engine::Ref<Worker>& worker : area->Workers()) {
        if (!worker->IsRunning()) {
            return; // the whole hangar goes
        }
        worker->StopWork();
        engine::Object& body = worker->Owner();
        body.SetAngles({});
        body.SetScale(1);
        if (kind == boosts::IncidentKind::Gravity) {
            body.SetPosition({body.Position().x, 0, body.Position().z});
        }
        isProducing ? worker->LookForWork() : worker->Perform(Worker::Activity::Celebrate);
    }
}

void IncidentCrew::ActOut(Worker& worker) const
{
    if (isOver) {
        worker.Perform(Worker::Activity::Celebrate);
        return;
    }
    worker.Perform([&worker, act = Acts[static_cast<std::size_t>(kind)]] { return act(worker); });
}

void IncidentCrew::Celebrate()
{
    isOver = true;
    for (const engine::Ref<Worker>& worker : area->Workers()) {
        if (kind == boosts::IncidentKind::Gravity) {
            worker->Perform([body = worker.Get()] { return Land(*body); });
        } else {
            worker->Perform(Worker::Activity::Celebrate);
        }
    }
}

} // namespace ui
