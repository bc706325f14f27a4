#include "production/crews/worker.h"

#include "engine/scene/object.h"
#include "foundation/number/mathn.h"
#include "foundation/random/random_provider.h"
#include "foundation/settings/tuning.h"
#include "production/crews/base_work_area.h"
#include "production/crews/work_bench.h"
#include "production/mission/mission.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

#include <algorithm>

namespace production {

using engine::Ref;
using engine::Routine;
using foundation::Number;
using foundation::Mathn::IsApproximatelyZero;

void Worker::Setup(BaseWorkArea& workArea, const economy::WorkerInfo& workerInfo, int index)
{
    area = workArea;
    info = workerInfo;
    slotIndex = index;
    SetWorkbenchPivots();
    if (sourcePivot) {
        Owner().SetWorldPosition(sourcePivot->Position());
    }
}

void Worker::SetWorkbenchPivots()
{
    const auto pivots = area->WorkBenchSource()->WorkStationPivots();
    if (pivots.empty()) {
        return;
    }
    std::vector<WorkBenchPivot*> free;
    std::ranges::copy_if(pivots, std::back_inserter(free), [](const auto* pivot) { return !pivot->InUse(); });
    // Better two workers on one lane than one without.
    const auto& choice = free.empty() ? pivots : free;
    WorkBenchPivot& chosen =
        *choice[foundation::RandomProvider::Instance().Range(0, static_cast<int>(choice.size()))];
    chosen.SelectPivot();
    sourcePivot = chosen;
    sinkPivot = chosen.Pair();
}

void Worker::ReleaseWorkbenchPivots()
{
    for (const Ref<WorkBenchPivot>& pivot : {sourcePivot, sinkPivot}) {
        if (pivot) {
            pivot->ReleasePivot();
        }
    }
}

void Worker::StartWork(bool skipInitialWork)
{
    cycle.Stop();
    working = HasWork();
    if (!working) {
        return;
    }
    const bool first = initialWork && !skipInitialWork;
    initialWork = false;
    cycle = Start(first ? DoInitialWork() : DoWork());
}

void Worker::LookForWork(bool skipInitialWork)
{
    if (!working) {
        StartWork(skipInitialWork);
    }
}

void Worker::StopWork()
{
    if (spendingLength > 0) {
        // He stays where he was seen last, also when nobody looked.
        ShowProgress(static_cast<float>(std::min(1.0, (engine::Now() - spendingSince) / spendingLength)));
    }
    cycle.Stop();
    working = false;
    Act(Activity::Idle);
}

void Worker::Perform(Activity activity)
{
    StopWork();
    Act(activity);
}

void Worker::Perform(std::function<Routine()> act)
{
    StopWork();
    cycle = Start(std::move(act));
}

void Worker::ShowIncome(const Number& amount, float visibleMultiplier)
{
    income = {amount, visibleMultiplier, income.count + 1};
}

void Worker::OnEnable()
{
    if (area && area->autoWork) {
        LookForWork();
    }
}

void Worker::OnDisable()
{
    StopWork();
}

bool Worker::HasWork() const
{
    return goingToCollect || !IsApproximatelyZero(currentLoad) || !area->WorkBenchSource()->IsEmpty();
}

float Worker::LoadTime() const
{
    return area->Balance().loadTime * area->Factors().loadTime;
}

float Worker::UnloadTime() const
{
    return area->Balance().unloadTime * area->Factors().unloadTime;
}

float Worker::RoundTripTime() const
{
    return area->Balance().roundTripTime * area->Factors().tripTime;
}

const Number& Worker::LoadCapacity() const
{
    return area->Balance().loadCapacity;
}

Routine Worker::DoInitialWork()
{
    // A new crew is under way already: some have just begun, some come with a full load.
    const int start = slotIndex < 2 ? slotIndex : foundation::RandomProvider::Instance().Range(0, 2);
    if (start == 1) {
        OnSourceWork(*area->WorkBenchSource());
        if (!IsApproximatelyZero(currentLoad)) {
            co_await WorkOnSink(area->WorkBenchSink(), sinkPivot);
            co_await GoToBench(area->WorkBenchSource(), sourcePivot);
        }
        CompleteCycle();
    } else {
        co_await DoWork();
    }
}

Routine Worker::DoWork()
{
    goingToCollect = true;
    co_await WorkOnSource();
    goingToCollect = false;
    if (!IsApproximatelyZero(currentLoad)) {
        co_await WorkOnSink(area->WorkBenchSink(), sinkPivot);
        co_await GoToBench(area->WorkBenchSource(), sourcePivot);
    }
    CompleteCycle();
}

void Worker::CompleteCycle()
{
    working = false;
    Act(Activity::Idle);
    OnWorkCycleCompleted(*this);
}

Routine Worker::WorkOnSource()
{
    co_await GoToBench(area->WorkBenchSource(), sourcePivot);
    Act(Activity::Load);
    co_await Spend(LoadTime());
    OnSourceWork(*area->WorkBenchSource());
}

Routine Worker::WorkOnSink(Ref<WorkBench> bench, Ref<WorkBenchPivot> pivot)
{
    co_await GoToBench(bench, pivot);
    Act(Activity::Work);
    if (!IsApproximatelyZero(currentLoad)) {
        co_await Spend(UnloadTime());
        OnLoadWorkedOff(*this, currentLoad, workTripCount);
    }
    ++workTripCount;
    if (bench) {
        OnSinkWork(*bench);
    }
}

Routine Worker::GoToBench(Ref<WorkBench> bench, Ref<WorkBenchPivot> pivot)
{
    if (!bench || !pivot) {
        co_return;
    }
    const glm::mat4& parent = Owner().Parent()->WorldMatrix();
    const glm::vec3 start = Owner().Position();
    glm::vec3 end = glm::inverse(parent) * glm::vec4(pivot->Position(), 1);
    if (movesOnlyUpAndDown) {
        end.x = start.x;
        end.z = start.z;
    }
    // The tuning value is a squared distance.
    if (glm::dot(end - start, end - start) < foundation::Settings::WorkerSettings::MinimumDistanceFromBench) {
        co_return;
    }
    SetOff(end, WalkTime(), Activity::Walk);
    co_await Spend(WalkTime());
}

Routine Worker::MoveTo(glm::vec3 place, float seconds, Activity manner)
{
    SetOff(place, seconds, manner);
    co_await Spend(seconds);
}

void Worker::SetOff(const glm::vec3& place, float seconds, Activity manner)
{
    Act(manner);
    moving = true;
    walkStart = Owner().Position();
    walkEnd = place;
    pose.loaded = !IsApproximatelyZero(currentLoad);
    pose.facesRight = place.x > walkStart.x;
    pose.speed = glm::distance(walkStart, place) / std::max(seconds, 0.01f);
}

void Worker::OnSourceWork(WorkBench& bench)
{
    const Number take = foundation::Mathn::Min(LoadCapacity() - currentLoad, bench.CurrentLoad());
    if (take > Number::Zero && !IsApproximatelyZero(take)) {
        currentLoad += take;
        bench.SubtractLoad(take);
    }
}

void Worker::OnSinkWork(WorkBench& bench)
{
    const Number load = currentLoad * static_cast<double>(area->Factors().production);
    currentLoad = Number::Zero;
    bench.IncrementLoad(load);
}

void Worker::Act(Activity activity)
{
    pose.activity = activity;
    pose.progress = 0;
    pose.speed = 0;
    spendingLength = 0;
    moving = false;
}

Routine Worker::Spend(float seconds)
{
    if (seconds > 0) {
        spendingSince = engine::Now();
        spendingLength = seconds;
        co_await engine::During{seconds, [this](float progress) { ShowProgress(progress); }};
    } else {
        ShowProgress(1);
    }
}

void Worker::ShowProgress(float progress)
{
    pose.progress = progress;
    if (moving) {
        Owner().SetPosition(glm::mix(walkStart, walkEnd, progress));
    }
}

} // namespace production
