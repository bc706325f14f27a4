#include "core/save/game_session_model.h"
#include "economy/player/player.h"
#include "engine/scene/world.h"
#include "engine/ui/box.h"
#include "engine/ui/inspect.h"
#include "engine/ui/picture.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"
#include "production/rocket/payload.h"
#include "screens/upgrade/upgrade_ui.h"
#include "ui/hud/persistent_ui.h"
#include "ui/screen_player.h"

#include <doctest/doctest.h>

namespace {

struct Player : ScreenPlayer {
    void HireEverybody() { Do({"tap Locked", "advance 1", "tap Locked", "advance 1", "tap Locked"}); }
};

} // namespace

TEST_CASE("A new player hires the first crew with three taps and earns money")
{
    Player player;
    CHECK(player.Read("Income") == "0/s");
    player.HireEverybody();
    CHECK_FALSE(player.Sees("Locked"));
    CHECK(player.Read("Income") != "0/s");
    const std::string before = player.Read("Coins");
    player.Do({"advance 60"});
    CHECK(player.Read("Coins") != before);
}

TEST_CASE("A crew can be hired as soon as there are coins for it")
{
    Player player;
    player.Do({"option SkipMissions 3", "advance 2"});
    player.HireEverybody();
    player.Do({"option Coins 0"});
    CHECK(player.Sees("Locked"));
    CHECK_FALSE(player.CanTap("Locked"));
    player.Do({"option Coins 1e15"});
    CHECK(player.CanTap("Locked"));
}

TEST_CASE("A tap shows what the next level brings, a hold buys one after another")
{
    Player player;
    player.HireEverybody();
    player.Do({"advance 200", "hold Unlocked 0.75"});
    // The first level after half a second, then one each tenth; and no click follows.
    CHECK(player.Read("Unlocked/Level") == "4");
    CHECK_FALSE(player.Sees("UpgradePanel"));

    player.Do({"tap Unlocked"});
    CHECK(player.Read("UpgradePanel/Sign/Level") == "4");
    player.Do({"tap Buy"});
    CHECK(player.Read("UpgradePanel/Sign/Level") == "5");
    player.Do({"hold Buy 3"}); // until nothing is left for another one
    CHECK_FALSE(player.CanTap("Buy"));
    player.Do({"back"});
    CHECK_FALSE(player.Sees("UpgradePanel"));
}

TEST_CASE("A hold buys as much after the player has looked at other pages")
{
    Player player;
    player.HireEverybody();
    for (int look = 0; look < 2; ++look) {
        player.Do({"tap Footer/Map/Tab"}); // the crews' buttons are gone meanwhile
        CHECK_FALSE(player.Sees("Unlocked"));
        player.Do({"back", "advance 1"});
    }
    player.Do({"advance 200", "hold Unlocked 0.75"});
    CHECK(player.Read("Unlocked/Level") == "4");
}

TEST_CASE("An arrow stands wherever a level can be paid, and its look tells how many")
{
    Player player;
    player.Do({"option SkipMissions 3", "advance 2", "option OpenAllFloors", "option AdvanceObjective 1e30"});
    const auto& mission = core::Get<production::Mission>();
    REQUIRE(mission.AwaitsPayload()); // which changes nothing
    const auto look = [&](int levels) {
        const double price = mission.deliverer->GetUpgradeCost(levels).ToDouble();
        player.game.Command(fmt::format("option Coins {}", price * 1.01));
        engine::World::Current().Present();
        constexpr std::string_view arrow = "WorkAreaUI[1]/Unlocked/Arrow";
        return player.Sees(arrow) ? engine::ui::FindActive(arrow).Find<engine::ui::Picture>()->Shown() : "";
    };
    player.Do({"option LevelUpEverything 60"});
    CHECK(look(0).empty());
    const std::string one = look(1);
    CHECK_FALSE(one.empty());
    CHECK(look(9) == one);
    const std::string ten = look(10);
    CHECK(ten != one);
    CHECK(look(50) != ten);
}

TEST_CASE("The panel promises what the next milestone then brings")
{
    Player player;
    player.HireEverybody();
    const auto& mission = core::Get<production::Mission>();
    production::BaseWorkArea& crew = *mission.deliverer;
    mission.wallet->EarnSilent(foundation::Number(1, 30), economy::CurrencyEarnSource::Other);
    const auto train = [&](int levels) {
        const int workers = crew.WorkerCount();
        const int cash = core::Get<economy::Player>().hardCurrencyWallet.Current();
        REQUIRE(crew.UpgradeFloor(levels));
        return std::pair(crew.WorkerCount() - workers,
                         core::Get<economy::Player>().hardCurrencyWallet.Current() - cash);
    };
    player.Do({"tap Unlocked"});
    struct {
        int level;
        std::string next, bonus;
        int workers, cash;
    } const cases[] = {
        {24, "Level 25", "+1", 1, 40}, {49, "Level 50", "+30", 0, 30}, {99, "Level 100", "+1", 1, 0}};
    for (const auto& [level, next, bonus, workers, cash] : cases) {
        CAPTURE(level);
        for (const int before : {crew.Level(), level}) { // from the milestone before on
            train(before - crew.Level());
            player.Do({});
            CHECK(player.Read("UpgradePanel/NextLevel") == next);
            CHECK(player.Read("UpgradePanel/Bonus") == bonus);
        }
        CHECK(train(1) == std::pair(workers, cash));
    }
}

TEST_CASE(
    "Who lacks less of a price than is shown buys the level, also when he asks for as many as he can pay")
{
    Player player;
    player.HireEverybody();
    core::GameSession::Current()->Model().totalRocketsLaunched = 2; // from here on amounts can be chosen
    player.Do({"tap Unlocked", "advance 1", "tap UpgradePanel/Amounts/Max"});
    const auto& mission = core::Get<production::Mission>();
    mission.engineers[0]->autoWork = false; // nobody earns the rest meanwhile
    mission.engineers[0]->StopWork();
    core::Get<ui::PersistentUI>().Find<ui::UpgradeUI>()->Setup(*mission.deliverer);
    economy::NumberWallet& coins = *mission.wallet;
    coins.Spend(coins.Current());
    coins.EarnSilent(mission.deliverer->GetUpgradeCost(1) * 0.999999, economy::CurrencyEarnSource::Other);
    player.Do({"tap UpgradePanel/Buy"});
    CHECK(mission.deliverer->Level() == 2);
}

TEST_CASE("Each button above the price buys as many levels as it says")
{
    Player player;
    player.HireEverybody();
    core::GameSession::Current()->Model().totalRocketsLaunched = 2;
    const auto& mission = core::Get<production::Mission>();
    mission.wallet->EarnSilent({1, 100}, economy::CurrencyEarnSource::Other);
    player.Do({"tap Unlocked"});
    const production::BaseWorkArea& crew = *mission.deliverer;
    for (const std::string button : {"One", "Ten", "Fifty"}) {
        const std::string path = "UpgradePanel/Amounts/" + button;
        const int before = crew.Level();
        player.Do({"tap " + path, "tap UpgradePanel/Buy"});
        CHECK(player.Read(path) == std::to_string(crew.Level() - before) + "x");
    }
}

TEST_CASE("The rocket needs its payload before it can be launched")
{
    Player player;
    player.HireEverybody();
    CHECK_FALSE(player.CanTap("PayloadUI/Buy"));
    player.Do({"advance 900"});
    CHECK_FALSE(player.Sees("Launch"));
    player.Do({"tap PayloadUI/Buy"});
    CHECK_FALSE(player.Sees("PayloadUI"));
    CHECK(player.CanTap("Launch"));
    player.Do({"tap Launch"});
    CHECK_FALSE(player.Sees("Header/Settings"));
    CHECK_FALSE(player.Sees("Unlocked"));
    CHECK_FALSE(player.Sees("Launch"));
}

TEST_CASE("That a rocket is complete can be read beside a crew's panel and after a question, not on the map")
{
    const char* opens = nullptr;
    bool isReadAtOnce = false;
    bool isReadLater = false;
    SUBCASE("a crew's panel")
    {
        opens = "tap Unlocked[1]";
        isReadAtOnce = isReadLater = true;
    }
    SUBCASE("the settings")
    {
        opens = "tap Header/Settings";
        isReadLater = true;
    }
    SUBCASE("the map")
    {
        opens = "tap Footer/Map/Tab";
    }
    Player player;
    player.Do({"option SkipMissions 6", "advance 2", "option OpenAllFloors", "option SkipCurrentObjective"});
    player.Do({opens});
    player.Do({"option SkipCurrentObjective"});
    CHECK(player.Sees("PhaseChange/Banner") == isReadAtOnce);
    player.Do({"back"});
    CHECK(player.Sees("PhaseChange/Banner") == isReadLater);
}

TEST_CASE("That a rocket is complete isn't written over the shop, where the batteries have led")
{
    Player player;
    player.HireEverybody();
    player.Do({"option SkipCurrentObjective", "tap boost_panel"});
    player.Do({"option SkipCurrentObjective"});
    player.game.Command("tap boost_hub/Production");
    player.game.Command("advance 0.1");
    CHECK(player.Sees("ShopUI"));
    CHECK_FALSE(player.Sees("PhaseChange/Banner"));
}

TEST_CASE("Whoever begins on the map isn't told there to load a payload")
{
    Player player;
    player.Do({"option SkipMissions 4", "advance 2"});
    player.HireEverybody();
    player.Do({"option AdvanceObjective 1000000000", "option UnlockAllHangars"});
    player.game.Command("option MoveClock 100");
    player.game.Command("option Reload");
    bool isTold = false;
    while (!player.Sees("UniverseUI")) {
        player.game.Command("advance 0.1");
        isTold = isTold || player.Sees("PhaseChange/Banner");
    }
    CHECK_FALSE(isTold);
}

TEST_CASE("Whoever can't pay Space Cash is told so; the back key closes one thing after another")
{
    Player player;
    player.HireEverybody();
    player.Do({"tap PayloadUI/Skip"});
    CHECK(player.Sees("NoMoneyUI"));
    player.Do({"back"});
    CHECK_FALSE(player.Sees("NoMoneyUI"));
    player.Do({"back"});
    CHECK(player.Sees("QuitGameUI"));
    player.Do({"back"});
    CHECK_FALSE(player.Sees("QuitGameUI"));
}
