#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/event.h"
#include "foundation/settings/tuning.h"
#include "production/leaders/leader.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace production {

/// One side of a change: who went where.
struct SuperWorkerChange {
    core::HangarId from = core::HangarId::Invalid;
    core::HangarId to = core::HangarId::Invalid;
    std::shared_ptr<SuperWorker> superWorker;
};

/// Knows all the player's leaders and sends them to their hangars. What happens to any of them is told here
/// too.
class SuperWorkerManager {
public:
    static constexpr int HardCurrencyPerExceedingCard =
        foundation::Settings::SuperWorkerSettings::HardCurrencyPerExceedingCard;

    /// Over the leaders in the inventory, and those who come later.
    explicit SuperWorkerManager(economy::Inventory& inventory);

    /// The one who had to go, then the one who came.
    engine::Event<const SuperWorkerChange&, const SuperWorkerChange&> OnSuperWorkerChanged;
    engine::Event<SuperWorker&, economy::WorkerBoostEffect> OnSuperWorkerSkillUpgraded;
    engine::Event<SuperWorker&> OnSuperWorkerUpgraded;
    engine::Event<SuperWorker&> OnSuperWorkerBoostTriggered;
    engine::Event<SuperWorker&> OnSuperWorkerBoostStart;
    engine::Event<SuperWorker&> OnSuperWorkerBoostEnd;

    /// Without the one who stands in.
    const std::map<std::string, std::shared_ptr<SuperWorker>, std::less<>>& AllSuperWorkers() const
    {
        return superWorkers;
    }
    /// None for a leader whom the player hasn't met.
    std::shared_ptr<SuperWorker> GetSuperWorker(std::string_view id) const;

    /// Swaps the leader with the one who is there. Nothing happens for an unknown leader.
    void ChangeHangar(std::string_view id, core::HangarId target);
    void RemoveFromCurrentHangar(std::string_view id) { ChangeHangar(id, core::HangarId::Invalid); }
    /// Nobody stays in a hangar whose season is over.
    void RemoveSeasonSuperWorkers();

    /// Hard currency for cards beyond those that the highest level takes; the new ones are among the current.
    static int GetExceedingCardReward(int cardsToMaxLevel, int currentCardAmount, int earnedCount);

private:
    void Register(const economy::ItemReference& item);
    void HandleObtained(const economy::ItemReference& item, int count);
    void SendTo(const std::shared_ptr<SuperWorker>& worker, core::HangarId target);

    std::map<std::string, std::shared_ptr<SuperWorker>, std::less<>> superWorkers;
    engine::Subscriptions subscriptions;
};

} // namespace production
