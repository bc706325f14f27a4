#pragma once

#include "core/save/reward_models.h"
#include "core/save/wallet_models.h"
#include "economy/tables/mission_overrides.h"
#include "services/remote_config/remote_config_object.h"

#include <string>
#include <vector>

/// The tuning values that can be changed without a release, by feature. Times are seconds. What
/// `assets/databases/RemoteValues.json` names holds in place of the number here. A feature whose remote value
/// is a record of its own declares it beside that record. The unused ones can be set, but change nothing.
namespace economy::RemoteSettings {

using services::RemoteConfigObject;

namespace Tutorial {
inline RemoteConfigObject<int> TutorialWorkCycleCount{"tutorialWorkCycleCount", 2};
}

namespace IdleReward {
inline RemoteConfigObject<float> IdleRewardMultiplier{"idleRewardMultiplier", 3};
inline RemoteConfigObject<float> IdleRewardFrequency{"idleRewardFrequency", 240};
inline RemoteConfigObject<float> IdleRewardCap{"idleRewardCap", 604800};
inline RemoteConfigObject<float> IdleRewardRatio{"idleRewardRatio", 0.2f};
inline RemoteConfigObject<int> CurrencyCost{"idleRewardCurrencyCost", 30};
inline RemoteConfigObject<float> CurrencyMultiplier{"idleRewardCurrencyMultiplier", 3};
inline RemoteConfigObject<int> IdleRewardVariant{"idleRewardVariant", 1};
} // namespace IdleReward

namespace RandomRewards {
inline RemoteConfigObject<float> StartDelay{"randomRewardsStartDelay", 10};
inline RemoteConfigObject<float> InteractionDuration{"randomRewardsInteractionDuration", 15};
inline RemoteConfigObject<float> BaseCooldown{"randomRewardsCooldown", 26};
inline RemoteConfigObject<float> FreeCollectCount{"randomRewardsFreeCollectCount", 1};
inline RemoteConfigObject<float> PopupAutoCloseTimer{"randomRewardsAutoCloseTimer", 10};
inline RemoteConfigObject<float> PrizeMultiplier{"randomRewardsPrizeMultiplier", 0.6f};
inline RemoteConfigObject<float> SpaceDogMultiplier{"randomRewardsSpaceDogMultiplier", 1};
inline RemoteConfigObject<float> FreeChance{"randomRewardsFreeChance", 0};
inline RemoteConfigObject<core::SerializableCurrency> CustomPrice{"randomRewardsCustomPrice",
                                                                  {core::CurrencyType::Hard, 30}};
inline RemoteConfigObject<int> MaxAds{"randomRewardsMaxAds", 0};
inline RemoteConfigObject<float> IdleTimeReset{"randomRewardsIdleTimeReset", 0};
inline RemoteConfigObject<float> CooldownIncrease{"randomRewardsCooldownIncrease", 0};
inline RemoteConfigObject<float> MaxCooldown{"randomRewardsMaxCooldown", 0};
} // namespace RandomRewards

namespace PiggyBank {
inline RemoteConfigObject<float> RewardRatio{"piggyBankRewardRatio", 0.4f};
}

namespace InstantBoost {
inline RemoteConfigObject<float> StartDelay{"instantBoostStartDelay", 26};
inline RemoteConfigObject<float> InteractionDuration{"instantBoostInteractionDuration", 20};
inline RemoteConfigObject<float> Cooldown{"instantBoostCooldown", 38};
inline RemoteConfigObject<float> AdWatchedCooldown{"instantBoostAdWatchedCooldown", 100};
inline RemoteConfigObject<float> RewardMultiplier{"instantBoostRewardMultiplier", 25};
inline RemoteConfigObject<float> RewardDuration{"instantBoostRewardDuration", 60};
inline RemoteConfigObject<core::SerializableCurrency> CustomPrice{"instantBoostCustomPrice",
                                                                  {core::CurrencyType::Hard, 30}};
} // namespace InstantBoost

namespace PlayerMissions {
/// Stays the same for as long as the game runs, so that no mission on offer disappears.
inline RemoteConfigObject<int> MaxMissions{"playerMissionsMaxMissions", 3,
                                           services::RemoteRefresh::UntilFirstRead};
inline RemoteConfigObject<int> ReplaceCost{"playerMissionsReplaceCost", 5};
inline RemoteConfigObject<int> MissionsToReward{"playerMissionsToReward", 10};
} // namespace PlayerMissions

namespace IncomeBoost {
inline RemoteConfigObject<float> RespinTimeReward{"adBoostRespinTimeRewardV2", 1800}; // unused
inline RemoteConfigObject<float> MaxBoostTime{"adBoostMaxBoostTime", 28800};          // unused
inline RemoteConfigObject<float> MinimumDuration{"adBoostMinimumDuration", 7200};     // unused
} // namespace IncomeBoost

namespace BoostRoulette {
inline RemoteConfigObject<int> RouletteVariant{"rouletteVariant", 0};
inline RemoteConfigObject<float> Cooldown{"rouletteCooldown", 14400};
inline RemoteConfigObject<float> BadgeAnimationCooldown{"rouletteBadgeAnimationCooldown", 15};
inline RemoteConfigObject<float> BadgeInitialCooldown{"rouletteBadgeInitialCooldown", 10};
inline RemoteConfigObject<float> BadgeExpandedDuration{"rouletteBadgeExpandedDuration", 5};
} // namespace BoostRoulette

namespace Minigame {
inline RemoteConfigObject<int> MinimumStarCreditsReward{"miniGameMinimumStarCreditsReward", 2};
inline RemoteConfigObject<int> StarCreditsReward{"miniGameStarCreditsReward", 2};
inline RemoteConfigObject<int> MinimumButtons{"miniGameMinimumButtons", 3};
inline RemoteConfigObject<int> MaximumButtons{"miniGameMaxButtons", 4};
inline RemoteConfigObject<int> TutorialButtons{"miniGameTutorialButtons", 3};
} // namespace Minigame

namespace Review {
inline RemoteConfigObject<int> MaximumAskForReviewTimes{"askReviewMaxRequestTimes", 4};
inline RemoteConfigObject<int> AskAfterLaunches{"askReviewAfterLaunches", 5};
} // namespace Review

namespace GameBalance {
inline RemoteConfigObject<BalanceOverrideRemoteConfig> RemoteOverrideBalance{"balanceOverrideV2"};
inline RemoteConfigObject<GameBalanceRemoteConfig> RemoteBalance{"gameBalanceV2"};
} // namespace GameBalance

namespace IAP {
inline RemoteConfigObject<core::GenericRewardModel> FirstPurchaseBonus{
    "firstPurchaseBonus", {.item = {"boost_income_local_30", 1}}};
}

namespace Ads {
/// Devices on which the question of consent is tried out, and the part of the world where they seem to be.
struct AdMobDeveloperSettings {
    std::vector<std::string> admobIds;
    int geography = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("AdmobIds", self.admobIds);
        fields("Geography", self.geography);
    }
};
inline RemoteConfigObject<bool> WaitForAd{"waitForAd", false};
inline RemoteConfigObject<bool> UseSupportAdPool{"useSupportAdPool", false};                   // unused
inline RemoteConfigObject<AdMobDeveloperSettings> DeveloperSettings{"adMobDeveloperSettings"}; // unused
} // namespace Ads

namespace Offers {
inline RemoteConfigObject<int> ValuePackCooldown{"valuePackCooldown", 86400};
inline RemoteConfigObject<int> RegionPackCooldown{"regionPackCooldown", 172800};

namespace PiggyBank {
inline RemoteConfigObject<int> Cooldown{"piggyOfferCooldown", 86400};
inline RemoteConfigObject<int> RewardThreshold{"piggyOfferRewardThreshold", 750};
} // namespace PiggyBank

namespace IncomeBoost {
inline RemoteConfigObject<float> OfferDuration{"incomeBoostOfferDuration", 86400};
}

namespace MonitoredOffers {
inline RemoteConfigObject<float> OfferCooldown{"monitoredOfferCooldown", 1800}; // unused
inline RemoteConfigObject<float> OfferDuration{"monitoredOfferDuration", 300};
inline RemoteConfigObject<float> WalletRemainder{"monitoredOfferWalletPercentualRemains", 0.15f};
} // namespace MonitoredOffers

namespace NoAdsOffer {
inline RemoteConfigObject<int> RocketsToUnlock{"noAdsRocketsToTrigger", 5};
inline RemoteConfigObject<float> CooldownMultiplier{"noAdCooldownMultiplier", 1.5f};
inline RemoteConfigObject<int> SessionAdsToTrigger{"noAdsWatchedTrigger", 2};
inline RemoteConfigObject<int> DismissToTrigger{"noAdsDismissesTrigger", 2};
inline RemoteConfigObject<bool> EnableOffer{"noAdsEnableOffer", true};
} // namespace NoAdsOffer
} // namespace Offers

namespace DropTables::SuperWorker {
inline RemoteConfigObject<float> GrowthRatioPerStep{"superWorkerDropTableGrowthRatioPerStep", 0.1f};
inline RemoteConfigObject<int> MaxAbsoluteGrowthPerStep{"superWorkerDropTableMaxAbsoluteGrowthPerStep", 10};
} // namespace DropTables::SuperWorker

namespace Notifications {
// unused
inline RemoteConfigObject<bool> EnableNotificationPopupEnabled{"EnableNotificationPopupEnabled", true};
} // namespace Notifications

} // namespace economy::RemoteSettings
