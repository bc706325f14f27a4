#pragma once

#include "foundation/number/number.h"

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
inline constexpr int FEATURE_REQUIREMENT = 10; ///< a step of the tutorial
inline constexpr bool AUTO_CLOSE_FREE_REWARD = false;
} // namespace RandomRewardsSettings

namespace AdSettings {
inline constexpr int ADS_RENEW_TIME = 2700;
}

namespace InstantBoostSettings {
inline constexpr int FEATURE_REQUIREMENT = 13; ///< a step of the tutorial
}

namespace SuperWorkerSettings {
inline constexpr int HARD_CURRENCY_PER_EXCEEDING_CARD = 5;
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
inline constexpr int DROP_ITEM_ROCKETS_TO_UNLOCK = 1;
} // namespace WorkerSettings

namespace WorkerBoostSettings {
inline constexpr float COIN_GENERATION_INTERVAL = 5;
inline constexpr float SUPER_DROP_SCALE = 1.5f;
inline constexpr float SUPER_DROP_PROBABILITY = 0.8f;
inline constexpr float SUPER_DROP_FUEL_PROBABILITY = 0.8f;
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

namespace PiggyBankSettings {
inline constexpr int MINIMUM_REWARD = 600;
}

namespace AdCurrencySettings {
inline constexpr int CURRENCY_EARN_PER_AD = 5;
}

namespace ResearchCenterSettings {
inline constexpr int NOTIFICATION_COOLDOWN = 20;
inline constexpr int NOTIFICATION_MIN_ACTIVE_TIME = 10;
} // namespace ResearchCenterSettings

namespace PlayerMissionsSettings {
inline constexpr int ROCKETS_TO_UNLOCK = 3;
}

namespace NotificationSettings {
inline constexpr float MINIMUM_TIME_SECONDS = 3600;
inline constexpr float INTERVAL_TIME_SECONDS = 900;
inline constexpr int START_HOUR = 8;
inline constexpr int END_HOUR = 22;
} // namespace NotificationSettings

namespace ObjectiveUISettings {
inline constexpr int BOUNCE_UNTIL_ROCKETS_LAUNCHED = 15;
}

namespace MinigameSettings {
inline constexpr int SKIP_BUTTON_ROCKETS_LAUNCHED = 1;
}

namespace UniverseSettings {
inline constexpr int MAX_DISPLAY_TIME_TO_LAUNCH = 3600;
}

/// Which chest a launch pays, by its place in a cycle of ten.
namespace LaunchRewards {
inline constexpr int REWARD_CYCLE = 10;
inline constexpr std::array SMALL_LAUNCH_REWARD{1, 2, 3, 4, 6, 7, 8, 9};
inline constexpr std::array MEDIUM_LAUNCH_REWARD{5};
inline constexpr std::array BIG_LAUNCH_REWARD{0};
} // namespace LaunchRewards

namespace ReviewSettings {
inline constexpr int ASK_ON_DAILY_REWARD_DAY = 7;
}

namespace TutorialSettings {
inline constexpr int LAUNCH_ROCKET_STEP_ROCKETS_LAUNCHED = 0;
inline constexpr int LOCAL_BATTERY_STEP_ROCKETS_LAUNCHED = 1;
inline constexpr int UNLOCK_NEW_FLOOR_REMINDER_ROCKETS_LAUNCHED = 1;
inline constexpr int INCOME_BOOST_STEP_ROCKETS_LAUNCHED = 1;
inline constexpr int INCOME_BOOST_STEP_VARIANT_ROCKETS_LAUNCHED = 2;
inline constexpr int ONE_MORE_ROCKET_STEP_ROCKETS_LAUNCHED = 2;
inline constexpr int RESEARCH_CENTER_ROCKETS_TO_UNLOCK = 2;
inline constexpr int LEADER_OBTAINED_ROCKETS_LAUNCHED = 1;
inline constexpr int LEADER_UNLOCKED_ROCKETS_LAUNCHED = 2;
inline constexpr int NEW_HANGAR_STEP_ROCKETS_LAUNCHED = 3;
inline constexpr int UNLOCK_MISSION_CENTER_ROCKETS_LAUNCHED = 3;
inline constexpr float UNLOCK_NEW_FLOOR_REMINDER_TRIGGER_RATIO = 0.2f;
inline constexpr int BUY_PAYLOAD_UPGRADE_TH_COOLDOWN = 5;
inline constexpr float BUY_PAYLOAD_OBJECTIVE_TRIGGER_RATIO = 0.5f;
inline constexpr int BUY_WORK_AREA_WORK_CYCLE_COUNT = 2;
inline constexpr Number DELIVERER_FLOOR_COST{100};
inline constexpr Number ELEVATOR_FLOOR_COST{100};
inline constexpr Number PLATFORM_FLOOR_COST{100};
} // namespace TutorialSettings

namespace OffersSettings {
inline constexpr int ROCKETS_TO_UNLOCK = 4;
namespace IncomeBoost {
inline constexpr int AVOID_DUPLICATE_HISTORY_SIZE = 2;
}
namespace MonitoredOffer {
inline constexpr int ROCKETS_TO_UNLOCK = 8;
}
namespace SuperWorker {
inline constexpr int AVOID_DUPLICATE_HISTORY_SIZE = 2;
inline constexpr float OFFER_DURATION = 86400;
inline constexpr int OFFER_MAX_PURCHASES = 1;
} // namespace SuperWorker
namespace NoAds {
inline constexpr int POPUP_MIN_ADS = 10;
inline constexpr int POPUP_ADS_INTERVAL = 6;
} // namespace NoAds
} // namespace OffersSettings

namespace EndGameUISettings {
inline constexpr int NEXT_ITEM_MAX_DELAY = 3;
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

namespace SupportSettings {
inline constexpr const char* EMAIL = "support@cobaltline.example";
}

} // namespace foundation::Settings
