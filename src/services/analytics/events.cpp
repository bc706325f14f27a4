#include "services/analytics/events.h"

#include "boosts/income_boost_manager.h"
#include "core/game_info.h"
#include "core/save/persistence.h"
#include "core/session.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/app/device.h"
#include "engine/base/now.h"
#include "production/leaders/super_worker_manager.h"
#include "services/analytics/analytics_manager.h"
#include "services/play_statistics.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace services::Analytics {

namespace {

using Parameters = AnalyticsManager::Parameters;

void Send(
    std::string_view name, const std::function<Parameters()>& build = [] { return Parameters(); })
{
    AnalyticsManager::Instance().SendSafeEvent(
        [&] { AnalyticsManager::Instance().SendEvent(name, build()); });
}

core::GameSession& Session()
{
    if (core::GameSession* session = core::GameSession::Current()) {
        return *session;
    }
    throw std::logic_error("there is no game session");
}

core::GameInfo& Hangar()
{
    if (core::HangarSession* hangar = core::HangarSession::Current()) {
        return hangar->Info();
    }
    throw std::logic_error("there is no hangar on screen");
}

const core::AnalyticsModel& Statistics()
{
    return core::Get<services::PlayStatistics>().Model();
}

// What many events tell in the same way
EventParameter HangarOnScreen()
{
    return {"hangar_id", Hangar().HangarId()};
}
EventParameter Mission()
{
    return {"mission_number", Hangar().RealLevel()};
}
EventParameter Rockets()
{
    return {"rockets_launched", Session().Model().totalRocketsLaunched};
}
EventParameter TimePlayed()
{
    return {"total_time_played", Statistics().totalTimePlayed};
}
EventParameter HardCurrency()
{
    return {"hc_current", core::Get<economy::Player>().hardCurrencyWallet.Current()};
}
EventParameter AdCurrency()
{
    return {"ad_wallet", core::Get<economy::Player>().adCurrencyWallet.Current()};
}
EventParameter Highest()
{
    return {"highest_hangar_id", Session().HighestHangar()};
}
EventParameter Now()
{
    return {"local_timestamp",
            static_cast<std::int64_t>((engine::LocalNow() - engine::DateTime::UnixEpoch).TotalSeconds())};
}
float Progress(const core::DefinedDailyMission& mission)
{
    return mission.objective > 0
               ? static_cast<float>(mission.progress) / static_cast<float>(mission.objective)
               : 0;
}
EventParameter SecondsSince(std::string_view name, engine::DateTime date)
{
    return {name, (engine::UtcNow() - date).TotalSeconds()};
}

} // namespace

void QuorSessionStart()
{
    Send("QuorSessionStart");
}
void LoadTime(double seconds)
{
    AnalyticsManager::Instance().SendEvent("LoadTime", {{"loading_time", seconds},
                                                        {"device", engine::DeviceModel()},
                                                        {"os_version", engine::SystemDescription()}});
}
void Login()
{
    Send("Login");
}
void FocusChange(bool focus)
{
    Send("FocusChange", [&] { return Parameters{{"focus", focus}}; });
}
void FirebaseModuleFail(std::string_view status)
{
    Send("FirebaseModuleFail", [&] { return Parameters{{"dependency_status", status}}; });
}
void LevelState(core::ObjectiveStateEnum state, core::RocketBuildObjectiveStateEnum subState, int mission)
{
    Send("LevelState", [&] {
        const core::HangarId hangar = Hangar().HangarId();
        return Parameters{
            {"hangar_id", hangar},
            {"mission_number", mission},
            {"current_state_index", static_cast<int>(state)},
            {"current_state_name", state},
            {"current_substate_index", static_cast<int>(subState)},
            {"current_substate_name", static_cast<int>(subState) < 0
                                          ? std::string("None")
                                          : std::string(foundation::EnumName(subState))},
            TimePlayed(),
            {"current_money", core::Get<economy::Player>().GetHangarSoftCurrencyWallet(hangar).Current()}};
    });
}

void TutorialStep(core::TutorialStepId step, core::TutorialSequenceId sequence)
{
    Send("TutorialStepV8", [&] {
        return Parameters{{"step_name", static_cast<int>(step) < 0 ? std::string("Start")
                                                                   : std::string(foundation::EnumName(step))},
                          {"step_index", static_cast<int>(step)},
                          {"sequence_name", static_cast<int>(sequence) < 0
                                                ? std::string("Start")
                                                : std::string(foundation::EnumName(sequence))},
                          {"sequence_index", static_cast<int>(sequence)},
                          {"total_in_app_time", Statistics().totalTimePlayed}};
    });
}
void TutorialABReady()
{
    Send("TutorialABReady");
}
void TutorialMainSequenceEnd()
{
    Send("tutorial_complete");
}

void AdStarted(std::string_view adNetwork, std::string_view source)
{
    Send("AdStart", [&] {
        return Parameters{{"ad_network", adNetwork.empty() ? "unknown" : adNetwork},
                          HangarOnScreen(),
                          TimePlayed(),
                          Mission(),
                          Rockets(),
                          {"ad_source", source}};
    });
}
void AdRewarded(std::string_view adNetwork, std::string_view source)
{
    Send("AdComplete", [&] {
        return Parameters{{"ad_network", adNetwork.empty() ? "unknown" : adNetwork},
                          HangarOnScreen(),
                          Rockets(),
                          AdCurrency(),
                          {"ad_source", source},
                          {"total_ads_watched", Statistics().totalAdsWatched},
                          TimePlayed()};
    });
    Send("AdRewarded" + std::string(source));
}
void AdFail(std::string_view adNetwork, std::string_view description)
{
    Send("AdFail", [&] { return Parameters{{"ad_network", adNetwork}, {"ad_description", description}}; });
}
void AdsWatched(int count)
{
    Send(fmt::format("AdsWatched{}", count));
}

void HardCurrencySpent(economy::HardCurrencySpentSource source, int amount)
{
    Send("HardCurrencySpent", [&] {
        return Parameters{HangarOnScreen(),      TimePlayed(),   Mission(),           Rockets(),
                          {"hc_source", source}, HardCurrency(), {"hc_spent", amount}};
    });
}
void HardCurrencyEarned(economy::CurrencyEarnSource source, int amount)
{
    Send("HardCurrencyEarned", [&] {
        return Parameters{
            TimePlayed(), Rockets(), {"hc_source", source}, HardCurrency(), {"hc_earned", amount}};
    });
}
void AdCurrencySpent(economy::AdCurrencySpentSource source, int amount)
{
    Send("AdCurrencySpent", [&] {
        return Parameters{HangarOnScreen(),
                          TimePlayed(),
                          Mission(),
                          Rockets(),
                          {"ad_source", source},
                          AdCurrency(),
                          {"ad_currency_spent", amount}};
    });
}
void AdCurrencyEarned(economy::AdSource source, int amount)
{
    Send("AdCurrencyEarned", [&] {
        return Parameters{HangarOnScreen(),
                          TimePlayed(),
                          Rockets(),
                          {"ad_source", source == economy::AdSource::Unknown
                                            ? std::string("Unknown")
                                            : std::string(foundation::EnumName(source))},
                          AdCurrency(),
                          {"ad_currency_earned", amount}};
    });
}
void CurrencyExchangeResult(std::string_view productId, core::CurrencyType from, core::CurrencyType to)
{
    Send("CurrencyExchangeResult", [&] {
        return Parameters{{"product_id", productId}, {"currency_from", from}, {"currency_to", to}};
    });
}

void ShopOpen()
{
    Send("StoreOpen", [] {
        return Parameters{Highest(),
                          Rockets(),
                          AdCurrency(),
                          HardCurrency(),
                          {"piggy_balance", core::Get<economy::Player>().piggyBank.CurrentReward()}};
    });
}
void ShopItemClick(std::string_view productId)
{
    Send("StoreItemClick", [&] {
        return Parameters{Highest(), Rockets(), AdCurrency(), HardCurrency(), {"product_id", productId}};
    });
}
void ShopTransactionResult(const Product& product, std::string_view result, std::string_view source)
{
    Send("StoreTransactionResult", [&] {
        return Parameters{Highest(),
                          Rockets(),
                          AdCurrency(),
                          HardCurrency(),
                          {"product_id", product.id},
                          {"transaction_result", result},
                          {"source", source},
                          {"product_payout", product.payout}};
    });
}
void ItemTransactionResult(std::string_view itemId, core::CurrencyType currency, std::string_view result)
{
    Send("ItemTransactionResult", [&] {
        return Parameters{Highest(),      Rockets(),           {"currency_type", static_cast<int>(currency)},
                          HardCurrency(), {"item_id", itemId}, {"transaction_result", result}};
    });
}
void ItemEarned(std::string_view itemId, economy::ItemSource source)
{
    Send("ItemEarned", [&] {
        return Parameters{TimePlayed(), Rockets(), {"item_source", source}, {"item_earned", itemId}};
    });
}
void ItemConsumed(std::string_view itemId)
{
    Send("ItemConsumed", [&] {
        const bool playing = core::GameSession::Current() && core::Find<services::PlayStatistics>();
        return Parameters{playing ? TimePlayed() : EventParameter("total_time_played", 0),
                          playing ? Rockets() : EventParameter("rockets_launched", 0),
                          {"item_earned", itemId}};
    });
}
void DailyBatteryPurchase(std::string_view itemId, const economy::Currency& price)
{
    Send("DailyBatteryPurchase", [&] {
        return Parameters{{"item_id", itemId}, {"item_price", price.IntValue()}};
    });
}
void MysteryBatteryPurchase(std::string_view itemId)
{
    Send("MysteryBatteryPurchase", [&] {
        return Parameters{{"item_id", itemId},
                          {"total_mystery_purchases", Statistics().totalMysteryBatteryPurchases}};
    });
}
void BatteryPurchase(std::string_view itemId, std::string_view source)
{
    Send("BatteryPurchase", [&] { return Parameters{{"item_id", itemId}, {"item_source", source}}; });
}
void LeaderDailyPurchased(std::string_view leaderId, int amount)
{
    Send("LeaderDailyPurchased", [&] {
        return Parameters{{"leader_id", leaderId}, {"leader_amount", amount}};
    });
}
void LeaderMysteryPurchased(std::string_view leaderId)
{
    Send("LeaderMysteryPurchased", [&] {
        return Parameters{{"leader_id", leaderId},
                          {"total_mystery_purchases", Statistics().totalMysterySuperWorkerPurchases}};
    });
}
void LeaderCardPurchased(std::string_view leaderId, int amount, std::string_view source)
{
    Send("LeaderCardPurchased", [&] {
        return Parameters{{"leader_id", leaderId}, {"leader_amount", amount}, {"item_source", source}};
    });
}
void BundlePurchased(const Product& product, std::string_view type)
{
    Send("BundlePurchased", [&] {
        return Parameters{{"product_id", product.id},
                          {"transaction_id", product.transactionId},
                          {"receipt", product.receipt},
                          {"highest_planet_id", Session().HighestHangar()},
                          {"source", type}};
    });
}

void PlayerProgression()
{
    Send("PlayerProgressionV2", [] {
        return Parameters{TimePlayed(),
                          Highest(),
                          Rockets(),
                          HardCurrency(),
                          {"crates_earned", Statistics().cratesEarned},
                          {"current_hangar_id", Hangar().HangarId()}};
    });
    PlayerLeadersInventory();
    PlayerBoostsInventory();
}
void PlayerLeadersInventory()
{
    Send("PlayerLeadersInventoryV2", [] {
        const auto& leaders = core::Get<production::SuperWorkerManager>().AllSuperWorkers();
        const auto count = [&](const auto& fits) {
            return std::ranges::count_if(leaders, [&](const auto& leader) { return fits(*leader.second); });
        };
        using Leader = production::SuperWorker;
        const auto ofLevels = [&](int from, int to) {
            return count(
                [=](const Leader& leader) { return leader.Level() >= from && leader.Level() <= to; });
        };
        return Parameters{
            {"total_unlocked_leaders", count([](const Leader& leader) { return leader.IsUnlocked(); })},
            {"total_assigned_leaders",
             count([](const Leader& leader) { return leader.CurrentHangar() != core::HangarId::Invalid; })},
            {"total_obtainable_leaders", leaders.size()},
            {"total_collected_cards", Statistics().superWorkerCardsObtained},
            {"total_ready_to_level_up", count([](const Leader& leader) {
                 return leader.CurrentCardAmount() >= leader.GoalCardAmount();
             })},
            {"leaders_lvl_0_to_3", ofLevels(0, 3)},
            {"leaders_lvl_4_to_6", ofLevels(4, 6)},
            {"leaders_lvl_7_to_10", ofLevels(7, 10)}};
    });
}
void PlayerBoostsInventory()
{
    Send("PlayerBoostsInventoryV2", [] {
        const auto& running = core::Get<boosts::IncomeBoostManager>().ActiveIncomeBoosts();
        return Parameters{
            {"total_local",
             core::Get<economy::Player>().inventory.ItemsOf(economy::ItemClass::IncomeBoost).size()},
            {"active_local", std::ranges::count_if(running, [](const auto& boost) {
                 return boost->id != economy::ItemIds::SpaceDogBoost &&
                        boost->id != economy::ItemIds::RouletteBoost;
             })}};
    });
}
void LoginRewardClaimed(int day)
{
    Send("LoginRewardClaimed", [&] {
        return Parameters{TimePlayed(), Highest(), Rockets(), HardCurrency(), {"day_number", day}};
    });
}
void RocketsLaunched(int count)
{
    Send(fmt::format("RocketsLaunched{}", count));
}
void SkipMinigame()
{
    Send("SkipMinigame", [] {
        return Parameters{
            HangarOnScreen(),
            Mission(),
            Rockets(),
            {"current_hard_currency", core::Get<economy::Player>().hardCurrencyWallet.Current()}};
    });
}

void DailyMissionsEnter()
{
    Send("DailyMissionsEnter", [] {
        const auto& missions = core::Persistence::GetPlayer().missions.dailyMissions;
        Parameters parameters;
        static constexpr std::pair<const char*, const char*> names[] = {{"mission0_id", "mission0_progress"},
                                                                        {"mission1_id", "mission1_progress"},
                                                                        {"mission2_id", "mission2_progress"}};
        for (std::size_t i = 0; i < std::size(names); ++i) {
            const bool there = i < missions.size();
            parameters.emplace_back(names[i].first, there ? missions[i]->missionId : std::string());
            parameters.emplace_back(names[i].second, there ? Progress(*missions[i]) : 0.0f);
        }
        return parameters;
    });
}
void ReplaceDailyMission(std::string_view oldMission, float oldProgress, std::string_view newMission,
                         int cost)
{
    Send("ReplaceDailyMission", [&] {
        return Parameters{{"old_mission_id", oldMission},
                          {"old_mission_progress_ratio", oldProgress},
                          {"new_mission_id", newMission},
                          {"cost", cost}};
    });
    HardCurrencySpent(economy::HardCurrencySpentSource::MissionReplace, cost);
}
void ClaimDailyMission(std::string_view missionId, engine::DateTime startDate)
{
    Send("ClaimDailyMission", [&] {
        return Parameters{{"mission_id", missionId}, SecondsSince("time_to_complete", startDate)};
    });
}
void ArtifactResourceEnter()
{
    Send("ArtifactResourceEnter");
}
void ArtifactResourceClaimed(core::ArtifactResource resource, std::string_view rewardId, int amount,
                             int level)
{
    Send("ArtifactResourceClaimed", [&] {
        return Parameters{{"resource_id", resource},
                          {"reward_id", rewardId},
                          {"reward_amount", amount},
                          {"resource_level", level}};
    });
}
void AskForReview(std::string_view source, bool result)
{
    Send("AskForReview", [&] {
        return Parameters{
            {"source", source}, {"result", result}, {"times_asked", Statistics().timesRequestedReview}};
    });
}

void RandomReward(const RandomRewardResult& result)
{
    Send("RandomReward", [&] {
        const std::string_view tier = result.tier == core::PrizeTier::Free ? "Free"
                                      : result.tier == core::PrizeTier::Low
                                          ? "Low"
                                          : foundation::EnumName(result.tier);
        return Parameters{{"source", result.actor},
                          {"interacted", result.interacted},
                          {"claimed_reward", result.claimed},
                          {"prize", result.prize},
                          {"prize_type", result.prizeType},
                          {"prize_tier", tier},
                          {"instant_boost_bonus", result.hasBonus},
                          {"free_reward", result.isFree}};
    });
}
void InstantBoost(bool interacted, bool claimed, float multiplier, float researchBonus)
{
    Send("InstantBoost", [&] {
        return Parameters{{"interacted", interacted},
                          {"claimed_reward", claimed},
                          {"prize_multiplier", multiplier},
                          {"research_bonus", researchBonus}};
    });
}
void IdleReward(bool claimed, std::string_view source, double idleSeconds, float multiplier,
                float researchBonus)
{
    Send("IdleReward", [&] {
        return Parameters{{"claimed_reward", claimed},
                          {"idle_time", idleSeconds},
                          {"multiplier", multiplier},
                          {"source", source},
                          {"research_bonus", researchBonus}};
    });
}
void IncomeAdBoostVariant(std::string_view rewardId, std::string_view rewardType, int currentSpin,
                          int totalSpins)
{
    Send("IncomeAdBoostV2", [&] {
        return Parameters{{"reward_id", rewardId},
                          {"reward_type", rewardType},
                          {"current_spin", currentSpin},
                          {"total_spins", totalSpins}};
    });
}
void DynamicEventTriggered(std::string_view eventId, core::HangarId hangar, float score)
{
    Send("DynamicEventTriggered", [&] {
        return Parameters{{"event_id", eventId}, {"target_hangar", hangar}, {"hangar_score", score}};
    });
}
void DynamicEventCompleted(std::string_view eventId, core::HangarId hangar, float score, int prizeSeconds)
{
    Send("DynamicEventCompleted", [&] {
        return Parameters{{"event_id", eventId},
                          {"target_hangar", hangar},
                          {"hangar_score", score},
                          {"prize_seconds", prizeSeconds}};
    });
}
void ShopOffer(std::string_view offer, bool accepted)
{
    Send("ShopOffer", [&] { return Parameters{{"source", offer}, {"accepted", accepted}}; });
}
void BadgeClick(std::string_view offer)
{
    Send("BadgeClick", [&] {
        const auto& regions = Session().AvailableRegions();
        return Parameters{
            {"source", offer}, Rockets(), {"highest_region_id", regions.empty() ? 0 : *regions.rbegin()}};
    });
}

void ResearchBought(core::HangarId hangar, core::ResearchId research, int level, int maximum,
                    core::CurrencyType paid)
{
    Send("ResearchBought", [&] {
        return Parameters{{"hangar_id", hangar},
                          {"research_id", research},
                          {"research_level", level},
                          {"currency_type", paid},
                          {"percentage_bought", maximum > 0 ? level * 100 / maximum : 0}};
    });
}
void LeaderSkillUpgrade(std::string_view leaderId, economy::WorkerBoostEffect skill, int level, int cost)
{
    Send("LeaderSkillUpgrade", [&] {
        return Parameters{
            {"leader_id", leaderId}, {"skill_id", skill}, {"skill_level", level}, {"currency_cost", cost}};
    });
}

void SeasonHangarProgress(std::string_view season, core::HangarId hangar, int floors, bool hasPass,
                          engine::DateTime joined)
{
    Send("LiveOpsHangarProgress", [&] {
        return Parameters{{"event_id", season},
                          {"hangar_id", hangar},
                          {"current_floor", floors},
                          {"pass_bought", hasPass},
                          SecondsSince("time_played_since_started", joined)};
    });
}
void SeasonPassBought(std::string_view season, core::HangarId hangar, int floors)
{
    Send("LiveOpsPassBought", [&] {
        return Parameters{{"event_id", season}, {"hangar_id", hangar}, {"current_floor", floors}};
    });
}
void SeasonStatusProgress(std::string_view season, std::string_view status, engine::DateTime joined)
{
    Send("LiveOpsStatusProgress", [&] {
        return Parameters{
            {"event_id", season}, {"status", status}, SecondsSince("time_played_since_started", joined)};
    });
}

void OpenLocalNotification(std::string_view type)
{
    Send("OpenLocalNotification", [&] { return Parameters{{"notification_id", type}, Now()}; });
}
void OpenPushNotification(std::string_view id)
{
    Send("OpenPushNotification", [&] { return Parameters{{"notification_id", id}, Now()}; });
}
void NotificationsEnabled()
{
    Send("NotificationsEnabled");
}
void CloudSaveConflict(const core::GameSaveFile& local, const core::GameSaveFile& cloud)
{
    Send("CloudSaveConflict", [&] {
        const auto date = [](const core::GameSaveFile& save) {
            const engine::DateTime at = save.metadata.updatedTime;
            return fmt::format("{:04}-{:02}-{:02} {:02}:{:02}", at.Year(), at.Month(), at.Day(), at.Hour(),
                               at.Minute());
        };
        return Parameters{
            {"local_date_utc", date(local)},
            {"local_deviceId", local.metadata.DeviceId()},
            {"local_total_rockets_launched", local.model.gameSessionModel.totalRocketsLaunched},
            {"local_total_soft_currency", local.model.gameSessionModel.globalCurrency.totalEarned},
            {"cloud_date_utc", date(cloud)},
            {"cloud_deviceId", cloud.metadata.DeviceId()},
            {"cloud_total_rockets_launched", cloud.model.gameSessionModel.totalRocketsLaunched},
            {"cloud_total_soft_currency", cloud.model.gameSessionModel.globalCurrency.totalEarned}};
    });
}
void AttributionCallback(bool isOrganic)
{
    Send("AttributionOrganic", [&] { return Parameters{{"isOrganic", isOrganic}}; });
    Send(isOrganic ? "AttributionOrganicTrue" : "AttributionOrganicFalse");
}
void AppTrackingTransparencyEnabled()
{
    Send("app_tracking_transparency_enabled");
}
void AppTrackingTransparencyDisabled()
{
    Send("app_tracking_transparency_disabled");
}

} // namespace services::Analytics
