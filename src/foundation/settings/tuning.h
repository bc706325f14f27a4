#pragma once

#include <glm/vec2.hpp>

#include <array>

/// The fixed tuning values of the game, by feature. Times are in seconds unless the name says otherwise. What
/// can be changed without a release has its value beside its remote key, what belongs to the balance stands
/// there.
namespace foundation::Settings {

namespace IdleRewardSettings {
inline constexpr int RocketsRequiredToEnableFeature = 3;
inline constexpr float MinimumResumeTime = 10;
} // namespace IdleRewardSettings

namespace RandomRewardsSettings {
inline constexpr bool AutoCloseFreeReward = false;
} // namespace RandomRewardsSettings

namespace SuperWorkerSettings {
inline constexpr int HardCurrencyPerExceedingCard = 5; // less than any card costs in the shop
namespace TriviaSettings {
inline constexpr float IdleTime = 40;
inline constexpr float MaxLongTextTime = 15;
inline constexpr float MaxShortTextTime = 30;
} // namespace TriviaSettings
} // namespace SuperWorkerSettings

namespace GameBalanceSettings {
inline constexpr float FuelStart = 2 / 3.0f; ///< share of the goal from which on the rocket is fuelled
}

namespace WorkerSettings {
inline constexpr float MinimumDistanceFromBench = 1.5f;
} // namespace WorkerSettings

namespace WorkerBoostSettings {
inline constexpr float CoinGenerationInterval = 5;
inline constexpr float SuperDropScale = 1.5f;
inline constexpr float SuperDropProbability = 0.8f;
} // namespace WorkerBoostSettings

namespace DropItemSettings {
inline constexpr float HardCurrencyProbability = 0.01f;
inline constexpr float Probability = 0.4f;
inline constexpr float FirstTripProbability = 0.75f;
inline constexpr float Lifetime = 6;
inline constexpr float ItemScale = 1;
inline constexpr glm::vec2 PrizeMultiplier{0.6f, 1.2f};
} // namespace DropItemSettings

namespace UpgradeWorkArea {
inline constexpr int RocketsToUnlockBottleneck = 1;
inline constexpr std::array MinUpgradesPerIndicator{1, 10, 50};
} // namespace UpgradeWorkArea

namespace AdCurrencySettings {
inline constexpr int CurrencyEarnPerAd = 5;
}

namespace MinigameSettings {
inline constexpr int SkipButtonRocketsLaunched = 1;
}

namespace ReviewSettings {
inline constexpr int AskOnDailyRewardDay = 7;
}

namespace SeasonSettings {
inline constexpr int RequiredRockets = 7;
}

namespace CloudSettings {
inline constexpr float CloudUploadCooldown = 180;
inline constexpr float SocialUploadCooldown = 300;
inline constexpr float SocialDownloadCooldown = 300;
inline constexpr float SocialCacheMaxAge = 864000;
} // namespace CloudSettings

namespace AskForCloudSaveSettings {
inline constexpr int RequiredRockets = 7;
}

/// Totals that are worth an event of their own.
namespace AnalyticsSettings {
inline constexpr std::array AnalyticsRockets{5, 10, 15, 20, 30, 40, 50};
inline constexpr std::array AdsWatched{5, 10, 15, 20, 30, 50};
} // namespace AnalyticsSettings

} // namespace foundation::Settings
