#pragma once

#include <array>
#include <string_view>

/// The catalogue's items that the game itself names.
namespace economy::ItemIds {

inline constexpr std::string_view SuperWorkerPrefix = "super_worker_";
inline constexpr std::string_view IncomeBoostPrefix = "boost_income_";

inline constexpr std::string_view TutorialSuperWorker = "super_worker_01";

/// Two boosts that aren't batteries: nobody owns them, they only run.
inline constexpr std::string_view SpaceDogBoost = "InstantBoost";
inline constexpr std::string_view RouletteBoost = "RouletteBoost";
inline constexpr std::string_view PermanentBoost = "boost_income_permanent";
inline constexpr std::string_view FirstBattery = "boost_income_local_00";

inline constexpr std::string_view Common00LootBox = "shop_worker_chest_00";
inline constexpr std::string_view Rare00LootBox = "shop_worker_chest_01";
inline constexpr std::string_view Epic00LootBox = "shop_worker_chest_02";
inline constexpr std::string_view Epic01LootBox = "shop_worker_chest_03";
inline constexpr std::string_view Legendary00LootBox = "shop_legendary_worker_chest_00";
inline constexpr std::string_view TutorialLootBox00 = "tutorial_chest_00";
inline constexpr std::string_view TutorialLootBox01 = "tutorial_chest_01";
inline constexpr std::string_view TutorialLootBox02 = "tutorial_chest_02";
inline constexpr std::string_view TutorialLootBox03 = "tutorial_chest_03";
inline constexpr std::string_view LaunchRocketLootBox00 = "launch_chest_00";
inline constexpr std::string_view LaunchRocketLootBox01 = "launch_chest_01";
inline constexpr std::string_view LaunchRocketLootBox02 = "launch_chest_02";
inline constexpr std::string_view SuperMissionLootBox = "super_mission_chest_00";
inline constexpr std::string_view MissionLootBox00 = "missions_cards_00";
inline constexpr std::string_view MissionLootBox01 = "missions_cards_01";
inline constexpr std::string_view MissionLootBox02 = "missions_cards_02";
inline constexpr std::string_view MissionLootBox03 = "missions_cards_03";
inline constexpr std::string_view MysteryLootBox = "shop_mystery_battery_container";
inline constexpr std::string_view FirstMysteryLootBox = "shop_first_mystery_battery_container";
inline constexpr std::string_view MysterySuperWorker = "shop_mystery_leader_container";

inline constexpr std::string_view PermanentOfflineBoost = "misc_offline_boost";
inline constexpr std::string_view NoAds = "misc_iap_no_ads";

inline constexpr std::string_view DefaultPortrait = "profile_icon_00";
inline constexpr std::string_view SocialPicturePortrait = "profile_picture";
/// Everybody has these.
inline constexpr std::array<std::string_view, 3> FreePortraits{"profile_icon_00", "profile_icon_01",
                                                               "profile_icon_02"};

} // namespace economy::ItemIds
