#include "progression/achievements/achievements.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/balance/hangar_name.h"
#include "economy/player/player.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/leaders/leader_manager.h"
#include "services/play_statistics.h"

#include <fmt/format.h>

#include <algorithm>

namespace progression {

using core::HangarId;
using foundation::Number;

namespace {

template <int core::AnalyticsModel::*Count>
int Counted(const Achievement&)
{
    return core::Get<services::PlayStatistics>().Model().*Count;
}

int Rockets(const Achievement&)
{
    return core::GameSession::Current()->Model().totalRocketsLaunched;
}

// In powers of a thousand, as large numbers are named.
int Profits(const Achievement&)
{
    const auto power = core::Get<economy::Player>().softCurrencyWallet.TotalEarned().PowerValue();
    return static_cast<int>(std::min<std::int64_t>(power, 1000));
}

int Leaders(const Achievement& achievement)
{
    return static_cast<int>(std::ranges::count_if(
        core::Get<production::SuperWorkerManager>().AllSuperWorkers(),
        [&](const auto& leader) { return leader.second->Level() >= achievement.level; }));
}

int Reached(const Achievement& achievement)
{
    const auto& hangars = core::GameSession::Current()->Model().availableHangars;
    return std::ranges::find(hangars, achievement.hangar) != hangars.end();
}

using enum AchievementId;
using Statistics = core::AnalyticsModel;

/// What can be reached by the same deed in several steps.
struct Kind {
    Deed deed;
    int (*progress)(const Achievement&);
    std::string_view term;
    std::string_view picture;
    bool isSecret = false;

    constexpr Achievement operator()(AchievementId id, int goal, int level = 0) const
    {
        return {id, deed, progress, goal, term, level, {}, isSecret, picture};
    }
};

constexpr Kind Launches{Deed::LaunchRocket, Rockets, "Main/achievement_rockets", "3d/rocket"};
constexpr Kind Earned{Deed::EarnCoins, Profits, "Main/achievement_profits", "3d/coins_2"};
constexpr Kind LeadersAt{Deed::UpgradeLeader, Leaders, "Main/achievement_leaders", "3d/leader_cards"};
constexpr Kind Researches{Deed::BuyResearch, Counted<&Statistics::researchesBought>,
                          "Main/achievement_research", "3d/flask"};
constexpr Kind FloorAt{Deed::UpgradeFloor, Counted<&Statistics::maximumPlatformLevel>,
                       "Main/achievement_floor", "3d/wrench"};
constexpr Kind ElevatorAt{Deed::UpgradeElevator, Counted<&Statistics::maximumElevatorLevel>,
                          "Main/achievement_elevator", "3d/lift"};
constexpr Kind DelivererAt{Deed::UpgradeDeliverer, Counted<&Statistics::maximumDelivererLevel>,
                           "Main/achievement_deliverer", "3d/cart"};
constexpr Kind Help{Deed::CatchInLaunch, Counted<&Statistics::minigameSuccessInteractions>,
                    "Main/achievement_help", "3d/lightning"};
constexpr Kind TallRocket{Deed::LaunchRocket, Counted<&Statistics::maximumRocketSizeLaunched>,
                          "Main/achievement_tall_rocket", "3d/tall_rocket"};
constexpr Kind Items{Deed::CollectItem, Counted<&Statistics::dropItemsCollected>, "Main/achievement_items",
                     "3d/crate", true};
constexpr Kind Misses{Deed::MissInLaunch, Counted<&Statistics::minigameFailureInteractions>,
                      "Main/achievement_misses", "3d/ufo", true};

constexpr Achievement Arrival(AchievementId id, int planet, int hangar, bool isSecret = true)
{
    return {id, Deed::OpenHangar,         Reached, 1, "Main/achievement_reach",
            0,  HangarId(planet, hangar), isSecret};
}

constexpr Achievement All[] = {
    Launches(LaunchFirstRocket, 1),
    Launches(Launch10Rockets, 10),
    Launches(Launch25Rockets, 25),
    Launches(Launch50Rockets, 50),
    Launches(Launch100Rockets, 100),
    Launches(Launch200Rockets, 200),
    Earned(HaveLifetimeProfitsOf1ab, 6),
    Earned(HaveLifetimeProfitsOf1ad, 8),
    Earned(HaveLifetimeProfitsOf1af, 10),
    Earned(HaveLifetimeProfitsOf1ah, 12),
    LeadersAt(Have3LeadersAtLevel3, 3, 3),
    LeadersAt(Have2LeadersAtLevel5, 2, 5),
    LeadersAt(Have1LeadersAtLevel10, 1, 10),
    Researches(Buy50Researches, 5),
    Researches(Buy100Researches, 10),
    Researches(Buy200Researches, 20),
    Researches(Buy400Researches, 30),
    FloorAt(ReachLevel100Platform, 100),
    FloorAt(ReachLevel300Platform, 300),
    FloorAt(ReachLevel500Platform, 500),
    FloorAt(ReachLevel1000Platform, 1000),
    ElevatorAt(ReachLevel100Elevator, 100),
    ElevatorAt(ReachLevel300Elevator, 300),
    ElevatorAt(ReachLevel500Elevator, 500),
    ElevatorAt(ReachLevel1000Elevator, 1000),
    DelivererAt(ReachLevel100Deliverer, 100),
    DelivererAt(ReachLevel300Deliverer, 300),
    DelivererAt(ReachLevel500Deliverer, 500),
    DelivererAt(ReachLevel1000Deliverer, 1000),
    Help(HelpLaunch50Times, 50),
    TallRocket(LaunchRocketWith14Floors, 14),
    Items(Collect999DroppedItems, 999),
    Misses(FailToHelpLaunch25Times, 25),
    Arrival(ReachMoon, 0, 1, false),
    Arrival(ReachSpaceStation, 0, 2),
    Arrival(ReachMars, 1, 0),
    Arrival(ReachCeres, 1, 1),
    Arrival(ReachAlphaStation, 2, 0),
    Arrival(ReachEuropa, 2, 1),
    Arrival(ReachGanymede, 3, 0),
    Arrival(ReachDinerStation, 4, 0),
    Arrival(ReachSaturn, 5, 0),
    Arrival(ReachTitan, 6, 0),
    Arrival(ReachEnceladus, 7, 0),
    Arrival(ReachTriton, 8, 0),
    Arrival(ReachNeptune, 9, 0),
    Arrival(ReachHaumea, 10, 0),
};

} // namespace

std::string Achievement::Name() const
{
    const std::string words = foundation::Translate(term);
    if (progress == Reached) {
        return foundation::FormatText(words, economy::ToLocalizedName(hangar));
    }
    if (progress == Profits) {
        return foundation::FormatText(words, Number(1, goal).ToNiceString(true, "0"));
    }
    return foundation::FormatText(words, {goal, level});
}

std::string Achievement::Standing() const
{
    if (progress == Profits) {
        const Number wanted(1, goal);
        const Number earned = core::Get<economy::Player>().softCurrencyWallet.TotalEarned();
        return fmt::format("{} / {}", std::min(earned, wanted).ToNiceString(),
                           wanted.ToNiceString(true, "0"));
    }
    return fmt::format("{} / {}", std::min(progress(*this), goal), goal);
}

std::span<const Achievement> Achievements()
{
    return All;
}

} // namespace progression
