#include "boosts/incidents/incident_manager.h"
#include "boosts/income_boost_manager.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/save_folder.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/templates.h"
#include "expected_errors.h"
#include "game/running_game.h"
#include "production/leaders/leader_manager.h"
#include "progression/achievements/achievement_manager.h"
#include "shop/iap_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"

#include <doctest/doctest.h>

namespace {

struct DevelopersGame : RunningGame {
    using RunningGame::RunningGame;

    double Option(const std::string& line)
    {
        const std::string answer = Command("option " + line);
        const std::size_t value = answer.find(R"("value":)");
        return value == std::string::npos ? 0 : std::stod(answer.substr(value + 8));
    }
};

} // namespace

TEST_CASE("Options bring a new game to a late state, from which it is played on")
{
    const ExpectedErrors errors{"Catalog item not found. Id: nothing"};
    const SaveFolder folder;
    DevelopersGame game(folder.path);
    for (const char* early : {"SkipMissions 1", "UnlockAllHangars", "SkipTutorial"}) {
        CHECK_THROWS(game.Command(std::string("option ") + early)); // nothing runs yet
    }
    game.Load();

    game.Option("SkipMissions 11");
    const core::GameSession& session = *core::GameSession::Current();
    CHECK(core::HangarSession::Current()->Info().RealLevel() == 11);
    CHECK(session.Model().totalRocketsLaunched == 11);
    game.Option("OpenAllFloors");
    CHECK(game.Option("Coins 5e20") == doctest::Approx(5e20));
    game.Option("LevelUpEverything 20");
    CHECK(core::HangarSession::Current()->Info().Elevator()->level > 20);
    CHECK(game.Option("Coins 700") == doctest::Approx(700));
    game.Option("Coins 0");
    game.Command("advance 120");
    CHECK(game.Option("Coins") > 0);

    game.Option("LeaderCards 5");
    CHECK(session.Get<production::SuperWorkerManager>().AllSuperWorkers().size() > 5);
    game.Option("Batteries 2");
    CHECK(game.Option("HardCurrency 700") == 700);
    CHECK(game.Option("HardCurrency 20") == 20);
    game.Option("UnlockAllHangars");
    CHECK(session.NextHangarToUnlock() == core::HangarId::Invalid);

    economy::Inventory& inventory = economy::Player::Current().inventory;
    const auto& boosts = core::Get<boosts::IncomeBoostManager>();
    REQUIRE(inventory.ApplyIncomeBoost(inventory.Add(economy::ItemIds::PermanentBoost)));
    REQUIRE(boosts.HasPermanentProductionBoost());
    game.Option("ForgetPurchases");
    CHECK_FALSE(boosts.HasPermanentProductionBoost());

    const auto& reached = session.Get<progression::AchievementManager>().Reached();
    const std::size_t before = reached.size();
    game.Option("PlatformLevel 300");
    game.Option("CatchInLaunch 50");
    CHECK(reached.size() == before + 3);

    game.Option("SaveState 3");
    game.Option("HardCurrency 1");
    game.Option("LoadState 3");
    game.Command("advance 1");
    game.Load();
    CHECK(game.Option("HardCurrency") == 20);

    for (const char* refused : {"Nonsense", "TimeScale 0", "TimeScale 101", "HardCurrency many",
                                "HardCurrency inf", "LoadState 4", "AddItem nothing"}) {
        CAPTURE(refused);
        CHECK_THROWS(game.Command(std::string("option ") + refused));
    }
}

TEST_CASE("One purchase is taken back for good, and the others stay")
{
    const SaveFolder folder;
    DevelopersGame game(folder.path);
    game.Load();
    for (const auto product : {shop::ProductIds::NoAds, shop::ProductIds::PermanentOfflineBoost}) {
        core::Get<shop::IAPManager>().Buy(std::string(product), {.source = shop::IAPSource::Shop});
        game.Command("advance 1");
        game.Command("tap PurchaseSheet/Buy");
        game.Command("advance 1");
        while (ui::FeedbackManager::Current()->ItemEarned().IsOpen()) {
            game.Command("back");
            game.Command("advance 1");
        }
    }
    const auto owns = [](std::string_view item) {
        return economy::Player::Current().inventory.HasItem(item);
    };
    REQUIRE(owns(economy::ItemIds::NoAds));
    for (const auto& [option, hasBoost] : {std::pair{"RemoveNoAds", true}, {"RemoveBoosts", false}}) {
        CAPTURE(option);
        game.Option(option);
        game.Option("Reload"); // the store brings back what it knows of
        game.Command("advance 1");
        game.Load();
        CHECK_FALSE(owns(economy::ItemIds::NoAds));
        CHECK(owns(economy::ItemIds::PermanentOfflineBoost) == hasBoost);
    }
}

TEST_CASE("A season can be closed for a while, and trouble called wherever crews are at work")
{
    const SaveFolder folder;
    DevelopersGame game(folder.path);
    game.Load();
    game.Option("TotalRocketsLaunched 20");
    const auto isThere = [] { return core::HangarSession::Current()->Info().HangarId().IsSeasonal(); };
    game.Option("OpenAllFloors");
    game.Option("EnterSeason");
    CHECK(isThere());
    game.Command("advance 1");
    game.Option("TriggerDynamicEvent");
    CHECK(core::Get<boosts::IncidentManager>().Active().size() == 1);
    game.Option("EndSeason");
    CHECK_FALSE(isThere());
    CHECK_THROWS(game.Command("option EnterSeason"));
    game.Command("away 1");
    game.Option("EnterSeason");
    CHECK(isThere());
}

TEST_CASE("Any template can be looked at and touched, though its screen has told it nothing")
{
    const SaveFolder folder;
    DevelopersGame game(folder.path);
    game.Load();
    for (const std::string& path : engine::ui::Templates::All()) {
        CAPTURE(path);
        game.Option("ShowTemplate " + path);
        game.Command("tap 540 960");
        CHECK_NOTHROW(game.Command("advance 0.1"));
    }
}
