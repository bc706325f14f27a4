#pragma once

#include <glm/vec2.hpp>

#include <array>

/// The fixed tuning values of the game, by feature. Times are in seconds unless the name says otherwise. What
/// can be changed without a release has its value beside its remote key, what belongs to the balance stands
/// there.
namespace foundation::Settings {

namespace IdleRewardSettings {
inline constexpr int ROCKETS_REQUIRED_TO_ENABLE_FEATURE = 3;
inline constexpr float MINIMUM_RESUME_TIME = 10;
} // namespace IdleRewardSettings

namespace RandomRewardsSettings {
inline constexpr bool AUTO_CLOSE_FREE_REWARD = false;
} // namespace RandomRewardsSettings

namespace SuperWorkerSettings {
inline constexpr int HARD_CURRENCY_PER_EXCEEDING_CARD = 3; // less than any card costs in the shop
namespace TriviaSettings {
inline constexpr float IDLE_TIME = 40;
inline constexpr float MAX_LONG_TEXT_TIME = 15;
inline constexpr float MAX_SHORT_TEXT_TIME = 30;
} // namespace TriviaSettings
} // namespace SuperWorkerSettings

namespace GameBalanceSettings {
inline constexpr float FUEL_START = 2 / 3.0f; ///< share of the goal from which on the rocket is fuelled
}

namespace WorkerSettings {
inline constexpr float MINIMUM_DISTANCE_FROM_BENCH = 1.5f;
} // namespace WorkerSettings

namespace WorkerBoostSettings {
inline constexpr float COIN_GENERATION_INTERVAL = 5;
inline constexpr float SUPER_DROP_SCALE = 1.5f;
inline constexpr float SUPER_DROP_PROBABILITY = 0.8f;
} // namespace WorkerBoostSettings

namespace DropItemSettings {
inline constexpr float HARD_CURRENCY_PROBABILITY = 0.01f;
inline constexpr float PROBABILITY = 0.4f;
inline constexpr float FIRST_TRIP_PROBABILITY = 0.75f;
inline constexpr float LIFETIME = 6;
inline constexpr float ITEM_SCALE = 1;
inline constexpr glm::vec2 PRIZE_MULTIPLIER{0.6f, 1.2f};
} // namespace DropItemSettings

namespace UpgradeWorkArea {
inline constexpr int ROCKETS_TO_UNLOCK_BOTTLENECK = 1;
inline constexpr std::array MIN_UPGRADES_PER_INDICATOR{1, 10, 50};
} // namespace UpgradeWorkArea

namespace AdCurrencySettings {
inline constexpr int CURRENCY_EARN_PER_AD = 5;
}

namespace MinigameSettings {
inline constexpr int SKIP_BUTTON_ROCKETS_LAUNCHED = 1;
}

namespace ReviewSettings {
inline constexpr int ASK_ON_DAILY_REWARD_DAY = 7;
}

namespace SeasonSettings {
inline constexpr int REQUIRED_ROCKETS = 7;
}

namespace CloudSettings {
inline constexpr float CLOUD_UPLOAD_COOLDOWN = 180;
inline constexpr float SOCIAL_UPLOAD_COOLDOWN = 300;
inline constexpr float SOCIAL_DOWNLOAD_COOLDOWN = 300;
inline constexpr float SOCIAL_CACHE_MAX_AGE = 864000;
} // namespace CloudSettings

namespace AskForCloudSaveSettings {
inline constexpr int REQUIRED_ROCKETS = 7;
}

/// Totals that are worth an event of their own.
namespace AnalyticsSettings {
inline constexpr std::array ANALYTICS_ROCKETS{5, 10, 15, 20, 30, 40, 50};
inline constexpr std::array ADS_WATCHED{5, 10, 15, 20, 30, 50};
} // namespace AnalyticsSettings

} // namespace foundation::Settings
