/*
 * Runs a whole game in a temporary save folder and follows achievements from the deed that reaches
 * them to the event that tells of them. Launches, researches and income go in through the session,
 * the statistics and the wallet, and OnReached collects the ids in the order in which they are
 * told. At the end a second manager is built on the same state, to show that what was reached can
 * be found again without that history.
 */
#include "core/save/game_session_model.h"
#include "core/save/save_folder.h"
#include "core/session.h"
#include "economy/player/player.h"
#include "game/running_game.h"
#include "progression/achievements/achievement_manager.h"
#include "services/play_statistics.h"
#include "source_folder.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <filesystem>
#include <set>

using namespace progression;
using enum AchievementId;

TEST_CASE("Achievements are found again in each session and told once when they are reached")
{
    std::set<AchievementId> ids;
    for (const Achievement& each : Achievements()) {
        ids.insert(each.id);
        // An achievement without a picture of its own uses the one of its hangar, under planets/.
        const std::string picture =
            each.picture.empty() ? "planets/" + each.hangar.ToString() : std::string(each.picture);
        CHECK_MESSAGE(std::filesystem::exists(SourceFolder() / "assets/pictures" / (picture + ".png")),
                      picture);
    }
    CHECK(ids.size() == 47);

    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    std::vector<AchievementId> told;
    core::Get<AchievementManager>().OnReached.Always(
        [&](const Achievement& reached) { told.push_back(reached.id); });

    core::GameSession& session = *core::GameSession::Current();
    session.LaunchRockets(12);
    // One leap from 0 to 12 passes two goals, and both are told, the lower one first. The 13th
    // launch passes none, as the next goal is 25.
    CHECK(told == std::vector{LaunchFirstRocket, Launch10Rockets});
    session.LaunchRockets(1);
    CHECK(told.size() == 2);

    core::Get<services::PlayStatistics>().BuyResearches(4);
    // The statistics are raised before the deed is announced, so the check that follows sees the
    // new total. At 4 nothing is told; at 5 the goal is reached.
    core::Get<Deeds>().OnDone(Deed::BuyResearch, 1);
    CHECK(told.size() == 2);
    core::Get<services::PlayStatistics>().BuyResearches(1);
    core::Get<Deeds>().OnDone(Deed::BuyResearch, 1);
    CHECK(told.back() == Buy50Researches);

    economy::Player::Current().softCurrencyWallet.EarnSilent(foundation::Number(1, 6),
                                                             economy::CurrencyEarnSource::Engineer);
    CHECK(told.back() == HaveLifetimeProfitsOf1ab);
    const auto standing = [](AchievementId id) {
        return std::ranges::find(Achievements(), id, &Achievement::id)->Standing();
    };
    // The count is cut off at the goal, so 13 launches read as 10 of 10 here and as 13 of 25
    // below.
    CHECK(standing(Launch10Rockets) == "10 / 10"); // of 13
    CHECK(standing(Launch25Rockets) == "13 / 25");
    CHECK(standing(HaveLifetimeProfitsOf1ad) == "1ab / 1ad");

    const auto again = std::make_unique<AchievementManager>(core::Get<Deeds>());
    CHECK(again->Reached().size() == told.size());
}
