#include "production/areas/base_work_area.h"

#include "economy/balance/balance_database_provider.h"
#include "engine/scene/object.h"
#include "foundation/number/mathn.h"
#include "foundation/settings/tuning.h"
#include "production/benches/work_bench.h"
#include "production/hangar_context.h"
#include "production/modifiers/hangar_modifiers_manager.h"
#include "production/workers/worker.h"

#include <algorithm>
#include <array>

namespace production {

using economy::HangarModifiers;
using foundation::Number;
namespace Balances = economy::BalanceDatabaseProvider;

namespace {

// What the first areas of a seasonal hangar cost, whatever their level.
constexpr Number SeasonalUnlockCost{100};

// By Workstation.
constexpr std::array CostModifiers{&HangarModifiers::platformUpgradeCost,
                                   &HangarModifiers::elevatorUpgradeCost,
                                   &HangarModifiers::delivererUpgradeCost};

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
    boost.OnModifiersChange.Always([this](bool) {
        EvaluateFactors();
        if (workstation == core::Workstation::Platform && !coins.IsRunning()) {
            coins = Start(LetCoinsRain());
        }
    });
    boost.Follow(context.info->SharedSuperWorker());
    subscriptions += context.info->OnSuperWorkerChange.Subscribe(
        [this] { boost.Follow(hangar->info->SharedSuperWorker()); });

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
    prices.Clear();
    crew.FillMissingWorkers();
}

void BaseWorkArea::EvaluateFactors()
{
    const HangarModifiers& own = hangar->info->modifiersManager->Modifiers();
    const HangarModifiers& global = hangar->globalModifiers->Modifiers();
    const economy::WorkAreaBoostFactors& boosted = boost.Factors();
    factors.tripTime = boosted.tripTime * own.overallMoveSpeed * global.overallMoveSpeed;
    factors.loadTime = boosted.loadSpeed * own.overallWorkSpeed * global.overallWorkSpeed;
    factors.unloadTime = boosted.unloadSpeed * own.overallWorkSpeed * global.overallWorkSpeed;
    factors.boostProduction = boosted.production;
    factors.researchProduction =
        own.overallProduction * global.overallProduction * economy::ProductionOf(workstation, own);
    prices.Clear();
}

Number BaseWorkArea::CoinsPerRain() const
{
    const float strength = boost.Strength(economy::WorkerBoostEffect::SoftCurrencyGeneration);
    return balance->GetTechPerSecond(1, hangar->info->modifiersManager->Modifiers(),
                                     hangar->globalModifiers->Modifiers()) *
           static_cast<double>(strength);
}

engine::Routine BaseWorkArea::LetCoinsRain()
{
    for (;;) {
        if (nextCoins > engine::Now()) {
            co_await engine::Seconds{nextCoins - engine::Now()};
        }
        const Number amount = CoinsPerRain();
        if (amount == Number::Zero) {
            co_return;
        }
        nextCoins = engine::Now() + foundation::Settings::WorkerBoostSettings::COIN_GENERATION_INTERVAL;
        for (const engine::Ref<Worker>& worker : Workers()) {
            hangar->wallet->EarnSilent(amount, economy::CurrencyEarnSource::CoinGenerationBoost);
            worker->ShowIncome(amount, hangar->incomeMultiplier());
        }
    }
}

Number BaseWorkArea::TechPerSecond() const
{
    return balance->GetBoostedTechPerSecond(SlotsCount(), boost.Factors(),
                                            hangar->info->modifiersManager->Modifiers(),
                                            hangar->globalModifiers->Modifiers());
}

Number BaseWorkArea::GetLevelUpgradeCost(int level) const
{
    const HangarModifiers& own = hangar->info->modifiersManager->Modifiers();
    const float factor = boost.Factors().upgradeCost *
                         hangar->globalModifiers->Modifiers().overallUpgradeCost * own.overallUpgradeCost *
                         own.*CostModifiers[static_cast<std::size_t>(workstation)];
    return GetBalance(level).upgradeCost * static_cast<double>(factor);
}

int BaseWorkArea::MaxUpgradeAmount()
{
    return prices.AffordableLevels(hangar->wallet->Current());
}

int BaseWorkArea::GetHardCurrencyRewardAmount(int targetLevel) const
{
    int sum = 0;
    int milestone = balance->nextBoostLevel; // 0 after the last one
    while (milestone > Level() && milestone <= targetLevel) {
        const economy::WorkAreaBalance& row = GetBalance(milestone);
        sum += row.hardCurrencyPerBoost;
        milestone = row.nextBoostLevel;
    }
    return sum;
}

bool BaseWorkArea::UpgradeFloor(int levels)
{
    const int left = balance->kind->maxLevel - Level();
    levels = std::clamp(levels, -Level(), std::max(0, left));
    const Number price = GetUpgradeCost(levels);
    if ((levels >= 0 && left <= 0) || !hangar->wallet->CanSpend(price)) {
        return false;
    }
    const int reward = GetHardCurrencyRewardAmount(Level() + levels);
    floor->Upgrade(levels);
    source->UpgradeWorkbench(levels);
    balance = &GetBalance(Level());
    prices.Clear();
    hangar->wallet->Spend(price);
    if (reward > 0) {
        OnMilestonesPassed(reward);
    }
    OnLevelUpgrade(levels);
    return true;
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
