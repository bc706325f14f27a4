#include "screens/hud/notifications.h"

#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "economy/items/item_ids.h"
#include "economy/openings.h"
#include "economy/player/player.h"
#include "engine/ui/registry.h"
#include "production/leaders/leader_manager.h"
#include "progression/artifacts/artifact_objective_manager.h"
#include "progression/map/places.h"
#include "progression/missions/daily_mission_manager.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(SuperWorkerNotifications);
REGISTER_COMPONENT(HangarNotifications);
REGISTER_COMPONENT(DailyRewardsNotification);
REGISTER_COMPONENT(ArtifactNotifications);
REGISTER_COMPONENT(DailyMissionNotifications);
REGISTER_COMPONENT(MissionCenterNotifications);

using core::GameSession;
using economy::Player;
using progression::DailyMissionManager;

// Leaders

void SuperWorkerNotifications::AddListeners()
{
    subscriptions += Player::Current().inventory.OnSuperWorkersObtained.Subscribe(
        [this](const economy::ItemReference&, int) { EvaluateNotifications(); });
    subscriptions += core::Get<production::SuperWorkerManager>().OnSuperWorkerUpgraded.Subscribe(
        [this](production::SuperWorker&) { EvaluateNotifications(); });
}

int SuperWorkerNotifications::GetNotificationCount() const
{
    return static_cast<int>(
        std::ranges::count_if(core::Get<production::SuperWorkerManager>().AllSuperWorkers(),
                              [](const auto& leader) { return leader.second->HasCards(); }));
}

// Hangars

void HangarNotifications::AddListeners()
{
    subscriptions += GameSession::Current()->OnHangarAvailableToBePurchased.Subscribe(
        [this](core::HangarId) { EvaluateNotifications(); });
    subscriptions += GameSession::Current()->OnRocketLaunched.Subscribe([this] { EvaluateNotifications(); });
    subscriptions += Player::Current().softCurrencyWallet.OnChange.Subscribe(
        [this](const foundation::Number&) { EvaluateNotifications(); });
}

int HangarNotifications::GetNotificationCount() const
{
    return progression::CanBuy(GameSession::Current()->NextHangarToUnlock());
}

// Daily rewards

void DailyRewardsNotification::AddListeners()
{
    const auto refresh = [this] {
        EvaluateNotifications();
        timer.Stop();
        timer = Start(WaitForReward());
    };
    subscriptions += Player::Current().rewards.OnDailyRewardObtained.Subscribe([refresh](int) { refresh(); });
    refresh();
}

int DailyRewardsNotification::GetNotificationCount() const
{
    return Player::Current().rewards.IsRewardAvailable();
}

engine::Routine DailyRewardsNotification::WaitForReward()
{
    // Looks again and again, since the player may set his phone's clock.
    while (!Player::Current().rewards.IsRewardAvailable()) {
        co_await engine::Seconds{1};
    }
    EvaluateNotifications();
}

// The mission centre

namespace {

int ReadyResources()
{
    const progression::ArtifactObjectiveManager& manager = core::Get<progression::ArtifactObjectiveManager>();
    return static_cast<int>(
        std::ranges::count_if(manager.AllArtifactResourceProgress().resources,
                              [&](const auto& progress) { return manager.CanUpgrade(progress->id); }));
}

void FollowMissions(engine::Subscriptions& subscriptions, const std::function<void()>& refresh)
{
    subscriptions += core::Get<DailyMissionManager>().OnChange.Subscribe(refresh);
    subscriptions +=
        Player::Current().inventory.OnLootBoxConsumed.Subscribe([refresh](const std::string&) { refresh(); });
    subscriptions += GameSession::Current()->OnRocketLaunched.Subscribe(refresh);
}

int ReadyMissions()
{
    const DailyMissionManager& missions = core::Get<DailyMissionManager>();
    const bool isNew = !missions.HasVisited() && economy::IsOpen(economy::Opening::MissionCenterBadge);
    return missions.CountReady() + isNew;
}

} // namespace

void ArtifactNotifications::AddListeners()
{
    subscriptions += core::Get<progression::ArtifactObjectiveManager>().OnChange.Subscribe(
        [this] { EvaluateNotifications(); });
}

int ArtifactNotifications::GetNotificationCount() const
{
    return ReadyResources();
}

void DailyMissionNotifications::AddListeners()
{
    FollowMissions(subscriptions, [this] { EvaluateNotifications(); });
}

int DailyMissionNotifications::GetNotificationCount() const
{
    return ReadyMissions();
}

void MissionCenterNotifications::AddListeners()
{
    subscriptions += core::Get<progression::ArtifactObjectiveManager>().OnChange.Subscribe(
        [this] { EvaluateNotifications(); });
    FollowMissions(subscriptions, [this] { EvaluateNotifications(); });
}

int MissionCenterNotifications::GetNotificationCount() const
{
    return ReadyResources() + ReadyMissions();
}

} // namespace ui
