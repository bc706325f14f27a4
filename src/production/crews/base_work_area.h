#pragma once

#include "core/save/floor.h"
#include "economy/balance/work_area_balance.h"
#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "foundation/number/number.h"
#include "production/crews/upgrade_prices.h"
#include "production/crews/work_area_boost.h"
#include "production/crews/worker_manager.h"

#include <memory>

namespace production {

class Mission;
class WorkBench;
class Worker;

/// One link of the production chain: a crew that carries goods from a source bench to a sink bench. Set up
/// from the hangar's saved record, which it keeps up to date.
class BaseWorkArea : public engine::Component {
public:
    /// What each of a season's first crews costs.
    static constexpr foundation::Number SeasonalUnlockCost{100};

    engine::Event<> OnUnlock;
    engine::Event<int> OnLevelUpgrade; // levels bought; 0 at the end of the set-up
    engine::Event<> OnWorkCycleCompleted;
    engine::Event<const foundation::Number&> OnSourceWorkBenchValueChange;
    engine::Event<Worker&> OnWorkerCreated;
    engine::Event<> OnWorkersCleared;
    engine::Event<> OnWorkAreaDestroyed;

    explicit BaseWorkArea(core::Workstation station) : workstation(station) {}

    void SetBenches(WorkBench* source, WorkBench* sink);
    virtual void Setup(production::Mission& itsMission, core::Floor& record);
    /// Once; also when the object goes.
    void Dispose();

    core::Workstation Workstation() const { return workstation; }
    production::Mission& Mission() const { return *mission; }
    core::Floor& FloorData() const { return *floor; }
    int Level() const { return floor->level; }
    int FloorNumber() const { return floor->floorNumber; }
    bool IsLocked() const { return floor->locked; }
    WorkBench* WorkBenchSource() const { return source.Get(); }
    WorkBench* WorkBenchSink() const { return sink.Get(); }

    const economy::WorkAreaBalance& Balance() const { return *balance; }
    const economy::WorkAreaBalance& GetBalance(int level) const;
    const economy::WorkAreaFactors& Factors() const { return factors; }
    const production::WorkAreaBoost& WorkAreaBoost() const { return boost; }
    bool IsMaxLevel() const { return Level() >= balance->kind->maxLevel; }

    /// From that level to the one above it.
    foundation::Number GetLevelUpgradeCost(int level) const;
    foundation::Number GetUpgradeCost(int levels) { return prices.Of(levels); }
    int MaxUpgradeAmount();
    /// What passing milestones on the way to that level pays.
    int GetHardCurrencyRewardAmount(int targetLevel) const;
    /// Buys levels, or gives some back for nothing. False, and nothing has changed, when that can't be.
    bool UpgradeFloor(int levels);
    engine::Event<int> OnMilestonesPassed; // with the hard currency that the player gets for it

    /// Pays the price; true when the area is open afterwards.
    bool Unlock();
    /// Less than a coin is free: it is shown nowhere, and who has none at all must get on too. The first
    /// crews of a season never cost more than the player has.
    foundation::Number UnlockCost() const;
    void OverrideUnlockCost(const foundation::Number& cost) { unlockCost = cost; }

    const std::vector<engine::Ref<Worker>>& Workers() const { return crew.Workers(); }
    int WorkerCount() const { return static_cast<int>(Workers().size()); }
    int SlotsCount() const { return balance->workerCount; }
    int FreeSlotsCount() const { return SlotsCount() - WorkerCount(); }
    bool WorkerSlotAvailable() const { return FreeSlotsCount() > 0; }

    /// While this is on, workers go on by themselves after each round and when goods arrive.
    bool autoWork = true;
    void StopWork();
    void MakeWorkersWork();

    void OnDestroy() override { Dispose(); }

protected:
    friend class WorkAreaWorkerManager;

    virtual Worker& AddWorkerTo(engine::Object& object) = 0;
    /// Where a new worker begins.
    virtual void PlaceWorker(Worker&) {}
    void PlaceBetweenBenches(Worker& worker, float wayFromSinkToSource);
    void HandleAutoWork();
    void RecordGoods();

private:
    foundation::Number GetUnlockCost() const;
    void EvaluateFactors();
    void RaiseUpgrade(int levels);
    /// What a leader's coin shower gives each worker at once; nothing while there is none.
    foundation::Number CoinsPerRain() const;
    engine::Routine LetCoinsRain();
    void HandleWorkerCreated(Worker& worker);
    void HandleSourceChange(const foundation::Number& load);
    void HandleSinkChange(const foundation::Number& load);

    const core::Workstation workstation;
    engine::Ref<production::Mission> mission;
    core::Floor* floor = nullptr;
    const economy::WorkAreaBalance* balance = nullptr;
    engine::Ref<WorkBench> source;
    engine::Ref<WorkBench> sink;
    economy::WorkAreaFactors factors;
    production::WorkAreaBoost boost;
    engine::RoutineHandle coins;
    double nextCoins = 0; // seconds of game time
    UpgradePrices prices{*this};
    foundation::Number unlockCost;
    WorkAreaWorkerManager crew{*this};
    bool disposed = false;
};

} // namespace production
