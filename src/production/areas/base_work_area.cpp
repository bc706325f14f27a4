#include "production/areas/base_work_area.h"

#include "economy/balance/balance_database_provider.h"
#include "engine/scene/object.h"
#include "foundation/number/mathn.h"
#include "production/benches/work_bench.h"
#include "production/hangar_context.h"
#include "production/modifiers/hangar_modifiers_manager.h"
#include "production/workers/worker.h"

#include <array>

namespace production {

using economy::HangarModifiers;
using foundation::Number;
namespace Balances = economy::BalanceDatabaseProvider;

namespace {

// What the first areas of a seasonal hangar cost, whatever their level.
constexpr Number SeasonalUnlockCost{100};

// By Workstation.
constexpr std::array ProductionModifiers{&HangarModifiers::platformProduction,
                                         &HangarModifiers::elevatorProduction,
                                         &HangarModifiers::delivererProduction};

} // namespace

void BaseWorkArea::SetBenches(WorkBench* from, WorkBench* to)
{
    source = from;
    sink = to;
}

void BaseWorkArea::Setup(HangarContext& context, core::Floor& record)
{
    hangar = context;
    floor = &record;
    balance = &GetBalance(Level());
    unlockCost = GetUnlockCost();
    subscriptions += Balances::OnInstanceChange().Subscribe([this] { OnBalanceChange(); });
    for (HangarModifiersManager* modifiers :
         {context.info->modifiersManager.get(), context.globalModifiers}) {
        subscriptions += modifiers->OnChange.Subscribe([this] { EvaluateFactors(); });
    }
    EvaluateFactors();

    source->Setup(*this, record.sourceWorkBenchLoad);
    subscriptions += source->OnChange.Subscribe([this](const Number& load) { HandleSourceChange(load); });
    if (sink) {
        sink->Setup(*this, record.sinkWorkBenchLoad);
        subscriptions += sink->OnChange.Subscribe([this](const Number& load) { HandleSinkChange(load); });
    }
    OnLevelUpgrade(0);
    crew.Initialize();
}

void BaseWorkArea::Dispose()
{
    if (!std::exchange(disposed, true)) {
        subscriptions.Clear();
        OnWorkAreaDestroyed();
    }
}

const economy::WorkAreaBalance& BaseWorkArea::GetBalance(int level) const
{
    return Balances::CurrentInstance()->GetWorkAreaBalance(hangar->info->HangarId(), workstation,
                                                           FloorNumber(), level);
}

Number BaseWorkArea::GetUnlockCost() const
{
    if (!hangar->info->HangarId().IsSeasonal()) {
        return balance->unlockCost;
    }
    if (FloorNumber() == 0) {
        return SeasonalUnlockCost;
    }
    return Balances::CurrentInstance()->GetGameBalance(hangar->info->HangarId(), FloorNumber()).floorCost;
}

void BaseWorkArea::OnBalanceChange()
{
    balance = &GetBalance(Level());
    crew.FillMissingWorkers();
}

void BaseWorkArea::EvaluateFactors()
{
    const HangarModifiers& own = hangar->info->modifiersManager->Modifiers();
    const HangarModifiers& global = hangar->globalModifiers->Modifiers();
    const auto specific = ProductionModifiers[static_cast<std::size_t>(workstation)];
    factors.tripTime = own.overallMoveSpeed * global.overallMoveSpeed;
    factors.loadTime = own.overallWorkSpeed * global.overallWorkSpeed;
    factors.unloadTime = own.overallWorkSpeed * global.overallWorkSpeed;
    factors.researchProduction = own.overallProduction * global.overallProduction * own.*specific;
}

bool BaseWorkArea::Unlock()
{
    if (IsLocked()) {
        if (!hangar->wallet->Spend(unlockCost, Owner().WorldPosition())) {
            return false;
        }
        floor->locked = false;
        OnUnlock();
    }
    return true;
}

void BaseWorkArea::StopWork()
{
    for (const engine::Ref<Worker>& worker : Workers()) {
        worker->StopWork();
    }
}

void BaseWorkArea::MakeWorkersWork()
{
    for (const engine::Ref<Worker>& worker : Workers()) {
        worker->LookForWork();
    }
}

void BaseWorkArea::PlaceBetweenBenches(Worker& worker, float wayFromSinkToSource)
{
    glm::vec3 place = worker.Owner().WorldPosition();
    const float start = sink->Owner().WorldPosition().x;
    place.x = start + (source->Owner().WorldPosition().x - start) * wayFromSinkToSource;
    worker.Owner().SetWorldPosition(place);
}

void BaseWorkArea::HandleWorkerCreated(Worker& worker)
{
    PlaceWorker(worker);
    worker.OnWorkCycleCompleted.Always([this](Worker& done) {
        if (autoWork) {
            done.LookForWork();
        }
        OnWorkCycleCompleted();
    });
    // Once whoever made him is through with the set-up.
    worker.Start([this, &worker]() -> engine::Routine {
        co_await engine::NextFrame;
        if (autoWork) {
            worker.LookForWork();
        }
    });
    OnWorkerCreated(worker);
}

void BaseWorkArea::HandleSourceChange(const Number& load)
{
    floor->sourceWorkBenchLoad = load;
    OnSourceWorkBenchValueChange(load);
    if (foundation::Mathn::IsApproximatelyZero(load)) {
        OnWorkBenchDepleted(workstation);
    }
    HandleAutoWork();
}

void BaseWorkArea::HandleSinkChange(const Number& load)
{
    floor->sinkWorkBenchLoad = load;
    HandleAutoWork();
}

void BaseWorkArea::HandleAutoWork()
{
    if (autoWork && hangar->isProducing()) {
        MakeWorkersWork();
    }
}

} // namespace production
