#include "progression/counters/deeds.h"

#include "core/session.h"
#include "economy/player/player.h"
#include "production/crews/base_work_area.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/mission_events.h"
#include "production/research/research_center.h"
#include "services/play_statistics.h"

namespace progression {

namespace {

Deed UpgradeOf(core::Workstation station)
{
    return station == core::Workstation::Platform   ? Deed::UpgradeFloor
           : station == core::Workstation::Elevator ? Deed::UpgradeElevator
                                                    : Deed::UpgradeDeliverer;
}

} // namespace

Deeds::Deeds()
{
    core::GameSession& session = *core::GameSession::Current();
    auto& statistics = core::Get<services::PlayStatistics>();
    auto& player = core::Get<economy::Player>();
    auto& leaders = core::Get<production::SuperWorkerManager>();

    Follow(statistics.OnDropItemCollected, Deed::CollectItem);
    Follow(player.inventory.OnLootBoxConsumed, Deed::OpenLootBox);
    Follow(player.inventory.OnIncomeBoostConsumed, Deed::UseBattery);
    Follow(player.softCurrencyWallet.OnEarn, Deed::EarnCoins);
    Follow(player.softCurrencyWallet.OnEarnSilent, Deed::EarnCoins);
    Follow(leaders.OnSuperWorkerBoostTriggered, Deed::UseLeaderSkill);
    Follow(leaders.OnSuperWorkerUpgraded, Deed::UpgradeLeader);
    Follow(core::Get<production::ResearchCenter>().OnResearchUpgraded, Deed::BuyResearch);
    Follow(session.OnRocketLaunched, Deed::LaunchRocket);
    Follow(session.OnHangarUnlocked, Deed::OpenHangar);

    subscriptions += statistics.OnMinigameInteraction.Subscribe(
        [this](bool caught) { OnDone(caught ? Deed::CatchInLaunch : Deed::MissInLaunch, 1); });
    subscriptions += core::Get<production::MissionEvents>().OnWorkAreaUpgraded.Subscribe(
        [this](production::BaseWorkArea& area, int levels) {
            if (levels > 0) {
                OnDone(UpgradeOf(area.Workstation()), levels);
            }
        });
}

} // namespace progression
