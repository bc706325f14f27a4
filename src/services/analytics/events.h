#pragma once

#include "core/hangar_id.h"
#include "core/objective.h"
#include "core/save/boost_models.h"
#include "core/save/game_save_file.h"
#include "core/save/research_models.h"
#include "core/save/tutorial_models.h"
#include "economy/currency/currency.h"
#include "economy/currency/sources.h"
#include "economy/leaders/super_worker_config.h"
#include "engine/base/date_time.h"

#include <string_view>

/// Every event that the game reports, one operation each. They may be called at any time; one that lacks what
/// it tells about, such as a hangar, is left out. Names given as text belong to features with lists of their
/// own.
namespace services::Analytics {

/// Start-up and session
void QuorSessionStart();
void LoadTime(double seconds);
void Login();
void FocusChange(bool focus);
void FirebaseModuleFail(std::string_view status);
void LevelState(core::ObjectiveStateEnum state, core::RocketBuildObjectiveStateEnum subState, int mission);

/// Tutorial
void TutorialStep(core::TutorialStepId step, core::TutorialSequenceId sequence);
void TutorialABReady();
void TutorialMainSequenceEnd();

/// Rewarded ads
void AdStarted(std::string_view adNetwork, std::string_view source);
void AdRewarded(std::string_view adNetwork, std::string_view source);
void AdFail(std::string_view adNetwork, std::string_view description);
void AdsWatched(int count);

/// Currencies
void HardCurrencySpent(economy::HardCurrencySpentSource source, int amount);
void HardCurrencyEarned(economy::CurrencyEarnSource source, int amount);
void AdCurrencySpent(economy::AdCurrencySpentSource source, int amount);
void AdCurrencyEarned(economy::AdSource source, int amount);
void CurrencyExchangeResult(std::string_view productId, core::CurrencyType from, core::CurrencyType to);

/// Shop
struct Product {
    std::string_view id;
    std::string_view transactionId;
    std::string_view receipt;
    double payout = 0;
};
void ShopOpen();
void ShopItemClick(std::string_view productId);
void ShopTransactionResult(const Product& product, std::string_view result, std::string_view source);
void ItemTransactionResult(std::string_view itemId, core::CurrencyType currency,
                           std::string_view result = "success");
void ItemEarned(std::string_view itemId, economy::ItemSource source);
void ItemConsumed(std::string_view itemId);
void DailyBatteryPurchase(std::string_view itemId, const economy::Currency& price);
void MysteryBatteryPurchase(std::string_view itemId);
void BatteryPurchase(std::string_view itemId, std::string_view source);
void LeaderDailyPurchased(std::string_view leaderId, int amount);
void LeaderMysteryPurchased(std::string_view leaderId);
void LeaderCardPurchased(std::string_view leaderId, int amount, std::string_view source);
void BundlePurchased(const Product& product, std::string_view type);

/// Progression
void PlayerProgression();
void PlayerLeadersInventory();
void PlayerBoostsInventory();
void LoginRewardClaimed(int day);
void RocketsLaunched(int count);
void SkipMinigame();

/// Daily missions and resources
void DailyMissionsEnter();
void ReplaceDailyMission(std::string_view oldMission, float oldProgress, std::string_view newMission,
                         int cost);
void ClaimDailyMission(std::string_view missionId, engine::DateTime startDate);
void ArtifactResourceEnter();
void ArtifactResourceClaimed(core::ArtifactResource resource, std::string_view rewardId, int amount,
                             int level);
void AskForReview(std::string_view source, bool result);

/// Boosts and rewards
struct RandomRewardResult {
    std::string_view actor;
    bool interacted = false;
    bool claimed = false;
    foundation::Number prize;
    std::string_view prizeType;
    core::PrizeTier tier = core::PrizeTier::Default;
    bool hasBonus = false;
    bool isFree = false;
};
void RandomReward(const RandomRewardResult& result);
void InstantBoost(bool interacted, bool claimed, float multiplier, float researchBonus);
void IdleReward(bool claimed, std::string_view source, double idleSeconds, float multiplier,
                float researchBonus);
void IncomeAdBoostVariant(std::string_view rewardId, std::string_view rewardType, int currentSpin,
                          int totalSpins);
void DynamicEventTriggered(std::string_view eventId, core::HangarId hangar, float score);
void DynamicEventCompleted(std::string_view eventId, core::HangarId hangar, float score, int prizeSeconds);
void ShopOffer(std::string_view offer, bool accepted);
void BadgeClick(std::string_view offer);

/// Research and leaders
void ResearchBought(core::HangarId hangar, core::ResearchId research, int level, int maximum,
                    core::CurrencyType paid);
void LeaderSkillUpgrade(std::string_view leaderId, economy::WorkerBoostEffect skill, int level, int cost);

/// Seasons
void SeasonHangarProgress(std::string_view season, core::HangarId hangar, int floors, bool hasPass,
                          engine::DateTime joined);
void SeasonPassBought(std::string_view season, core::HangarId hangar, int floors);
void SeasonStatusProgress(std::string_view season, std::string_view status, engine::DateTime joined);

/// Notifications, saves, attribution and consent
void OpenLocalNotification(std::string_view type);
void OpenPushNotification(std::string_view id);
void NotificationsEnabled();
void CloudSaveConflict(const core::GameSaveFile& local, const core::GameSaveFile& cloud);
void AttributionCallback(bool isOrganic);
void AppTrackingTransparencyEnabled();
void AppTrackingTransparencyDisabled();

} // namespace services::Analytics
