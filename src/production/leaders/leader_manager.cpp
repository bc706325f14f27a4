#include "production/leaders/leader_manager.h"

#include "core/save/hangar_models.h"
#include "core/save/persistence.h"
#include "core/session.h"
#include "economy/player/player.h"
#include "engine/base/log.h"
#include "production/mission/hangar.h"

#include <algorithm>

namespace production {

using core::HangarId;
using economy::ItemReference;

SuperWorkerManager::SuperWorkerManager(economy::Inventory& inventory)
{
    for (const ItemReference& item : inventory.ItemsOf(economy::ItemClass::SuperWorker)) {
        Register(item);
    }
    subscriptions += inventory.OnSuperWorkersObtained.Subscribe(
        [this](const ItemReference& item, int count) { HandleObtained(item, count); });
}

void SuperWorkerManager::Register(const ItemReference& item)
{
    if (superWorkers.contains(item->itemId)) {
        engine::Log::Warning("[Leaders] {} is there already", item->itemId);
        return;
    }
    std::shared_ptr<SuperWorker> made;
    try {
        made = std::make_shared<SuperWorker>(SuperWorkerItemReference(item));
    } catch (const std::out_of_range& error) {
        engine::Log::Error("[Leaders] {}", error.what());
        return;
    }
    SuperWorker& worker = *made;
    superWorkers.emplace(item->itemId, std::move(made));
    worker.OnUpgrade.Always([this, &worker] { OnSuperWorkerUpgraded(worker); });
    worker.OnSkillUpgrade.Always(
        [this, &worker](economy::WorkerBoostEffect skill) { OnSuperWorkerSkillUpgraded(worker, skill); });
    worker.BoostManager().OnBoostStart.Always([this, &worker] { OnSuperWorkerBoostStart(worker); });
    worker.BoostManager().OnBoostTriggered.Always([this, &worker] { OnSuperWorkerBoostTriggered(worker); });
    worker.BoostManager().OnBoostEnd.Always([this, &worker] { OnSuperWorkerBoostEnd(worker); });
}

std::shared_ptr<SuperWorker> SuperWorkerManager::GetSuperWorker(std::string_view id) const
{
    if (id == SuperWorker::DefaultId) {
        return SuperWorker::DefaultWorker();
    }
    const auto found = superWorkers.find(id);
    return found == superWorkers.end() ? nullptr : found->second;
}

void SuperWorkerManager::ChangeHangar(std::string_view id, HangarId target)
{
    core::GameSession& session = *core::GameSession::Current();
    const std::shared_ptr<SuperWorker> worker = GetSuperWorker(id);
    core::GameInfo* const wanted = target == HangarId::Invalid ? nullptr : session.Hangar(target);
    if (!worker || worker->IsDefault() || (!wanted && target != HangarId::Invalid)) {
        engine::Log::Error("[Leaders] Nobody called {} can go to {}", id, target.ToString());
        return;
    }
    HangarId from = worker->CurrentHangar();
    if (from != HangarId::Invalid && !session.Hangar(from)) {
        // The hangar is closed, as after a season; still it must not keep his name.
        core::Persistence::GetHangar(from)->superWorkerId = SuperWorker::DefaultId;
        from = HangarId::Invalid;
    }
    const auto displaced =
        wanted ? GetSuperWorker(Hangar::Of(*wanted).SuperWorker().Id()) : SuperWorker::DefaultWorker();
    SendTo(displaced, from);
    SendTo(worker, target);
    OnSuperWorkerChanged({target, from, displaced}, {from, target, worker});
    // Whoever has come to the hangar on screen goes on with his boost there, also the one who had to go.
    const core::HangarSession* open = session.ActiveHangar();
    if (open && (open->Info().HangarId() == target || open->Info().HangarId() == from)) {
        Hangar::Of(open->Info()).SuperWorker().BoostManager().OnStartInSpaceCenter();
    }
}

void SuperWorkerManager::SendTo(const std::shared_ptr<SuperWorker>& worker, HangarId target)
{
    if (!worker->IsDefault()) {
        worker->model.SetCurrentHangar(target);
    }
    if (target != HangarId::Invalid) {
        Hangar::Of(*core::GameSession::Current()->Hangar(target)).SetSuperWorker(worker, worker->Id());
    }
}

void SuperWorkerManager::RemoveSeasonSuperWorkers()
{
    for (const auto& [id, worker] : superWorkers) {
        if (worker->CurrentHangar().IsSeasonal()) {
            RemoveFromCurrentHangar(id);
        }
    }
}

void SuperWorkerManager::HandleObtained(const ItemReference& item, int count)
{
    const std::shared_ptr<SuperWorker> known = GetSuperWorker(item->itemId);
    if (!known) {
        Register(item);
        return;
    }
    const int reward =
        GetExceedingCardReward(known->Balance().cardsRequiredToMaxLevel, known->CurrentCardAmount(), count);
    if (reward > 0) {
        economy::Player& player = economy::Player::Current();
        player.hardCurrencyWallet.Earn(reward, economy::CurrencyEarnSource::WorkerUpgrade);
        player.piggyBank.Earn(reward);
    }
}

int SuperWorkerManager::GetExceedingCardReward(int cardsToMaxLevel, int currentCardAmount, int earnedCount)
{
    const int surplus = std::clamp(currentCardAmount - cardsToMaxLevel, 0, earnedCount);
    return surplus * HardCurrencyPerExceedingCard;
}

} // namespace production
