#include "production/crews/base_work_area.h"

#include "economy/balance/balance_database.h"
#include "economy/game_context.h"
#include "engine/scene/object.h"
#include "foundation/number/mathn.h"
#include "foundation/settings/tuning.h"
#include "production/crews/work_bench.h"
#include "production/crews/worker.h"
#include "production/mission/hangar_modifiers_manager.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"

#include <algorithm>
#include <array>

namespace production {

using economy::HangarModifiers;
using foundation::Number;

namespace {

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

void BaseWorkArea::Setup(production::Mission& itsMission, core::Floor& record)
{
    mission = itsMission;
    floor = &record;
    balance = &GetBalance(Level());
    OverrideUnlockCost(GetUnlockCost());
    for (HangarModifiersManager* modifiers :
         {mission->info->modifiersManager.get(), mission->globalModifiers}) {
        subscriptions += modifiers->OnChange.Subscribe([this] { EvaluateFactors(); });
    }
    boost.OnModifiersChange.Always([this](bool) {
        EvaluateFactors();
        if (workstation == core::Workstation::Platform && !coins.IsRunning()) {
            coins = Start(LetCoinsRain());
        }
    });
    boost.Follow(mission->info->SharedSuperWorker());
    subscriptions += mission->info->OnSuperWorkerChange.Subscribe(
        [this] { boost.Follow(mission->info->SharedSuperWorker()); });

    source->Setup(*this, record.sourceWorkBenchLoad);
    subscriptions += source->OnChange.Subscribe([this](const Number& load) { HandleSourceChange(load); });
    if (sink) {
        sink->Setup(*this, record.sinkWorkBenchLoad);
        subscriptions += sink->OnChange.Subscribe([this](const Number& load) { HandleSinkChange(load); });
    }
    RaiseUpgrade(0);
    crew.Initialize();
}

void BaseWorkArea::Dispose()
{
    if (!std::exchange(disposed, true)) {
        subscriptions.Clear();
        crew.StopHiring();
        OnWorkAreaDestroyed();
    }
}

const economy::WorkAreaBalance& BaseWorkArea::GetBalance(int level) const
{
    return mission->balance->GetWorkAreaBalance(mission->info->HangarId(), workstation, FloorNumber(), level);
}

Number BaseWorkArea::GetUnlockCost() const
{
    if (!mission->info->HangarId().IsSeasonal()) {
        return balance->unlockCost;
    }
    if (FloorNumber() == 0) {
        return SeasonalUnlockCost;
    }
    return mission->balance->GetGameBalance(mission->info->HangarId(), FloorNumber()).floorCost;
}

Number BaseWorkArea::UnlockCost() const
{
    // A season's coins come from its own hangar, and nobody earns there before the first crews work.
    const bool isFirstOfSeason = mission->info->HangarId().IsSeasonal() && FloorNumber() == 0;
    const Number cost = isFirstOfSeason ? std::min(unlockCost, mission->wallet->Current()) : unlockCost;
    return cost < Number::One ? Number::Zero : cost;
}

void BaseWorkArea::EvaluateFactors()
{
    factors = economy::FactorsOf(workstation, mission->info->modifiersManager->Modifiers(),
                                 mission->globalModifiers->Modifiers(), boost.Factors());
    prices.Clear();
}

Number BaseWorkArea::CoinsPerRain() const
{
    return balance->GetTechPerSecond(1, factors) *
           static_cast<double>(boost.Factors().coinShower * economy::Context().incomeMultiplier());
}

engine::Routine BaseWorkArea::LetCoinsRain()
{
    for (;;) {
        if (nextCoins > engine::Now()) {
            co_await engine::Seconds{nextCoins - engine::Now()};
        }
        const Number amount = CoinsPerRain();
        if (amount == Number::Zero || !mission->IsProducing()) { // after a launch the boost waits
            co_return;
        }
        nextCoins = engine::Now() + foundation::Settings::WorkerBoostSettings::CoinGenerationInterval;
        for (const engine::Ref<Worker>& worker : Workers()) {
            mission->wallet->EarnSilent(amount, economy::CurrencyEarnSource::CoinGenerationBoost);
            worker->ShowIncome(amount, economy::Context().incomeMultiplier());
        }
    }
}

Number BaseWorkArea::GetLevelUpgradeCost(int level) const
{
    const HangarModifiers& own = mission->info->modifiersManager->Modifiers();
    const float factor = boost.Factors().upgradeCost *
                         mission->globalModifiers->Modifiers().overallUpgradeCost * own.overallUpgradeCost *
                         own.*CostModifiers[static_cast<std::size_t>(workstation)];
    return GetBalance(level).upgradeCost * static_cast<double>(factor);
}

int BaseWorkArea::MaxUpgradeAmount()
{
    return prices.AffordableLevels(mission->wallet->Current());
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
    if ((levels >= 0 && left <= 0) || !mission->wallet->CanSpend(price)) {
        return false;
    }
    const int reward = GetHardCurrencyRewardAmount(Level() + levels);
    floor->Upgrade(levels);
    source->UpgradeWorkbench(levels);
    balance = &GetBalance(Level());
    prices.Clear();
    mission->wallet->Spend(price);
    if (reward > 0) {
        OnMilestonesPassed(reward);
        mission->events->OnMilestonesPassed(*this, reward);
    }
    RaiseUpgrade(levels);
    return true;
}

void BaseWorkArea::RaiseUpgrade(int levels)
{
    OnLevelUpgrade(levels);
    mission->events->OnWorkAreaUpgraded(*this, levels);
}

bool BaseWorkArea::Unlock()
{
    if (IsLocked()) {
        if (!mission->wallet->Spend(UnlockCost(), Owner().WorldPosition())) {
            return false;
        }
        floor->locked = false;
        OnUnlock();
        mission->events->OnWorkAreaUnlocked(*this);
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

// What the crew has in hand belongs to it: whoever comes after them finds it here.
void BaseWorkArea::RecordGoods()
{
    if (source->infiniteSource) {
        return;
    }
    floor->sourceWorkBenchLoad = source->CurrentLoad();
    for (const engine::Ref<Worker>& worker : Workers()) {
        floor->sourceWorkBenchLoad += worker->CurrentLoad();
    }
}

void BaseWorkArea::HandleSourceChange(const Number& load)
{
    RecordGoods();
    OnSourceWorkBenchValueChange(load);
    if (foundation::Mathn::IsApproximatelyZero(load)) {
        mission->events->OnWorkBenchDepleted(workstation);
    }
    HandleAutoWork();
}

void BaseWorkArea::HandleSinkChange(const Number& load)
{
    if (sink->infiniteSink) { // what reaches the rocket is money
        RecordGoods();
        mission->wallet->EarnSilent(load, economy::CurrencyEarnSource::Engineer);
    }
    floor->sinkWorkBenchLoad = load;
    HandleAutoWork();
}

void BaseWorkArea::HandleAutoWork()
{
    if (autoWork && mission->IsProducing()) {
        MakeWorkersWork();
    }
}

} // namespace production
