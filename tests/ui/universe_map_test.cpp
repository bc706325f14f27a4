#include "boosts/incidents/incident_manager.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/hangar_models.h"
#include "core/save/save_folder.h"
#include "economy/balance/balance_database.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/inspect.h"
#include "game/open_hangars.h"
#include "game/running_game.h"
#include "production/camera/camera_drag.h"
#include "production/crews/work_areas.h"
#include "production/leaders/collection_center.h"
#include "production/mission/mission.h"
#include "progression/map/hangar_preview.h"
#include "screens/universe_map/galaxy/galaxy.h"
#include "screens/universe_map/universe_map.h"
#include "screens/universe_map/universe_ui.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/hud/persistent_ui.h"
#include "ui/screen_player.h"

#include <doctest/doctest.h>
#include <fmt/format.h>

using core::HangarId;
using progression::HangarState;

namespace {

struct Explorer : ScreenPlayer {
    explicit Explorer(int launches) { Session().Model().totalRocketsLaunched = launches; }
    static core::GameSession& Session() { return *core::GameSession::Current(); }
    static ui::UniverseMap& Map() { return core::Get<ui::UniverseMap>(); }
    static economy::NumberWallet& Coins() { return economy::Player::Current().softCurrencyWallet; }
    static void HaveCoins(const foundation::Number& amount)
    {
        Coins().Spend(Coins().Current());
        Coins().EarnSilent(amount, economy::CurrencyEarnSource::Hack);
    }
    static const economy::HangarBalance& Place(HangarId hangar)
    {
        return *progression::Places().GetHangarBalance(hangar);
    }
    static HangarId Here() { return core::HangarSession::Current()->Info().HangarId(); }
};

} // namespace

TEST_CASE("The map shows the player's places, the next one, and nothing beyond")
{
    const Explorer player(0);
    const auto states = [] {
        std::string all;
        for (const auto& place : progression::Places().GetAllHangarsBalance()) {
            all += "HLNU"[static_cast<int>(progression::StateOf(place.hangarId))];
        }
        return all.substr(0, 5);
    };
    core::GameSessionModel& model = Explorer::Session().Model();
    CHECK(states() == "ULHHH"); // its price and launches are on its card
    model.availableHangars.push_back(HangarId::SecondHangar);
    model.totalRocketsLaunched = Explorer::Place(HangarId::SecondHangar).rocketsToUnlock - 1;
    CHECK(states() == "UNHHH");
    ++model.totalRocketsLaunched;
    CHECK(states() == "UNLHH");
    const economy::HangarBalance& next = *progression::Places().GetNextHangar(HangarId::SecondHangar);
    Explorer::HaveCoins(next.unlockCost);
    model.totalRocketsLaunched = next.rocketsToUnlock - 1;
    CHECK_FALSE(progression::CanBuy(next.hangarId));
    ++model.totalRocketsLaunched;
    CHECK(progression::CanBuy(next.hangarId));
    model.availableHangars.clear(); // before the guide has led him to the first one
    CHECK(states() == "HHHHH");
}

TEST_CASE("The first crews of a place cost next to nothing beside the place, and come one by one")
{
    Explorer player(1000);
    for (const auto& place : progression::Places().GetAllHangarsBalance()) {
        if (place.hangarId == HangarId::FirstHangar) {
            continue;
        }
        INFO(place.hangarId.ToString());
        Explorer::HaveCoins(place.unlockCost * 0.99);
        CHECK_FALSE(Explorer::Session().UnlockHangar(place.hangarId));
        Explorer::HaveCoins(place.unlockCost);
        REQUIRE(Explorer::Session().UnlockHangar(place.hangarId));
        CHECK_FALSE(Explorer::Session().UnlockHangar(place.hangarId));
        Explorer::Session().ChangeGameContext(place.hangarId);
        REQUIRE(Explorer::Here() == place.hangarId);
        const auto& mission = core::Get<production::Mission>();
        Explorer::HaveCoins(place.unlockCost * 0.01);
        REQUIRE(mission.deliverer->Unlock());
        CHECK(mission.elevator->IsLocked());
        REQUIRE(mission.elevator->Unlock());
        REQUIRE(mission.engineers.front()->Unlock());
    }
}

TEST_CASE("A new place is bought on its card, celebrated, entered, and left for the first one again")
{
    Explorer player(Explorer::Place(HangarId::SecondHangar).rocketsToUnlock);
    ui::UniverseMap& map = Explorer::Map();
    CHECK_FALSE(Explorer::Sees("Footer/Map/Badge"));
    Explorer::HaveCoins(Explorer::Place(HangarId::SecondHangar).unlockCost);
    CHECK(Explorer::Sees("Footer/Map/Badge"));
    player.game.Command("tap Footer/Map/Tab");
    player.game.Command("advance 1");
    CHECK(map.IsOpen());
    CHECK_FALSE(Explorer::Sees("TechGoal"));

    player.game.Command("tap P0H1/Buy");
    player.game.Command("advance 3");
    CHECK(map.IsCinematicRunning());
    CHECK_FALSE(Explorer::Sees("Footer"));
    player.game.Command("back"); // must not leave the HUD hidden
    map.Close();
    CHECK(map.IsOpen());
    CHECK_FALSE(map.UnlockHangar(HangarId::SecondHangar));
    player.game.Command("advance 20");
    CHECK_FALSE(map.IsCinematicRunning());
    CHECK(map.Galaxy().GetPlanet(HangarId::SecondHangar)->State() == HangarState::New);
    CHECK(map.Galaxy().GetPlanet({0, 2})->State() == HangarState::Locked);

    CHECK(ui::FeedbackManager::Current()->ItemEarned().IsOpen());
    for (int news = 0; news < 2; ++news) { // research and a leader have come with the place
        player.game.Command("back");
        player.game.Command("advance 2");
    }
    player.game.Command("tap P0H1/Enter");
    player.game.Command("advance 1");
    CHECK(Explorer::Here() == HangarId::SecondHangar);
    CHECK_FALSE(map.IsOpen());
    CHECK(Explorer::Sees("TechGoal"));

    player.game.Command("tap Footer/Map/Tab");
    player.game.Command("advance 1");
    player.game.Command("tap P0H0");
    player.game.Command("advance 1");
    CHECK(Explorer::Here() == HangarId::FirstHangar);

    player.game.Command("tap Footer/Map/Tab");
    player.game.Command("back");
    CHECK_FALSE(map.IsOpen());
    CHECK(Explorer::Sees("Footer/Map/Tab"));
}

TEST_CASE("A hangar asks for help where an incident stops all work, and else tells what it earns")
{
    Explorer player(0);
    player.game.Command("option SkipMissions 3");
    player.game.Command("option OpenAllFloors");
    core::GameInfo& home = core::HangarSession::Current()->Info();
    auto& incidents = core::Get<boosts::IncidentManager>();
    player.game.Command("tap Footer/Map/Tab");
    const auto asksForHelp = [&player] {
        player.game.Command("advance 60"); // until what had come before is used up
        player.game.Command("tree");       // cards come into view when somebody looks
        return engine::ui::TextOn(engine::ui::FindActive("P0H0/Income")).find('/') == std::string::npos;
    };
    for (const auto kind : {boosts::IncidentKind::BrokenElevator, boosts::IncidentKind::Gravity}) {
        REQUIRE(incidents.BreakOut(home, kind));
        CHECK(asksForHelp() == (kind == boosts::IncidentKind::BrokenElevator));
        while (incidents.Find(home.HangarId())) {
            incidents.Help(home.HangarId());
        }
        CHECK_FALSE(asksForHelp());
    }
}

TEST_CASE(
    "The map opens where its tab calls the player, else at the hangar on screen; in a season at the season's")
{
    Explorer player(200);
    OpenAllHangars();
    const HangarId far{7, 0};
    Explorer::Session().ChangeGameContext(far);
    player.game.Command("advance 1");
    player.game.Command("option OpenAllFloors");
    Explorer::Session().ChangeGameContext(HangarId::FirstHangar);
    player.game.Command("advance 1");
    const auto open = [&player] {
        player.game.Command("tap Footer/Map/Tab");
        player.game.Command("advance 1");
        player.game.Command("tree"); // the cards find their places once somebody looks
    };
    open();
    CHECK(Explorer::Sees("P0H0/Enter"));
    player.game.Command("back");

    Explorer::Session().Model().availableHangars.pop_back();
    const HangarId last = progression::NextPlace();
    Explorer::HaveCoins(Explorer::Place(last).unlockCost);
    open();
    CHECK(Explorer::Sees(last.ToString() + "/Buy"));
    player.game.Command("back");

    REQUIRE(core::Get<boosts::IncidentManager>().BreakOut(*Explorer::Session().Hangar(far),
                                                          boosts::IncidentKind::Fire));
    const ui::CommandTableTab& tab =
        ui::PersistentUI::Current()->Find<ui::CommandTableUI>()->UniverseMapTab();
    CHECK(tab.IsWarning());
    open();
    CHECK(Explorer::Sees("P7H0/Warning"));
    player.game.Command("back");

    // No alarm calls anybody away from a season.
    player.game.Command("option TotalRocketsLaunched 200"); // who opens a season looks again
    player.game.Command("option EnterSeason");
    player.game.Command("advance 1");
    CHECK_FALSE(tab.IsWarning());
    open();
    CHECK(Explorer::Sees("SeasonCard"));
}

TEST_CASE("What a place's card names for the time away is the welcome's share of its income, and is paid")
{
    Explorer player(20);
    OpenAllHangars();
    Explorer::Session().ChangeGameContext(HangarId::SecondHangar);
    player.game.Command("option OpenAllFloors");
    player.game.Command("option LevelUpEverything 5");
    player.game.Command("advance 60"); // goods pile up
    Explorer::Session().ChangeGameContext(HangarId::FirstHangar);
    economy::Player::Current().inventory.Add(economy::ItemIds::PermanentOfflineBoost);
    const core::GameInfo& left = *Explorer::Session().Hangar(HangarId::SecondHangar);
    const auto card = progression::HangarPreview::Of(left);
    REQUIRE(card.incomePerSecond > foundation::Number::Zero);
    CHECK((card.awayPerSecond / card.incomePerSecond).ToDouble() == doctest::Approx(0.4));

    while (ui::FeedbackManager::Current()->ItemEarned().IsOpen()) { // what the new places have brought
        player.game.Command("back");
        player.game.Command("advance 1");
    }
    const foundation::Number before = Explorer::Coins().Current();
    player.game.Command("away 1000");
    player.game.Command("advance 1");
    CHECK(engine::ui::TextOn(engine::ui::FindActive("idle_reward/IdleTime")).find("40%") !=
          std::string::npos);
    player.game.Command("tap idle_reward/Collect");
    CHECK((Explorer::Coins().Current() - before).ToDouble() ==
          doctest::Approx(1000 * card.awayPerSecond.ToDouble()).epsilon(0.01));
}

TEST_CASE("A place's card calls its rocket ready only with its payload")
{
    Explorer player(1);
    core::GameInfo& home = core::HangarSession::Current()->Info();
    home.Deliverer()->locked = false;
    core::RocketBuildObjective& rocket = *home.CurrentRocketBuildObjective();
    Explorer::Map().Open();
    using enum core::RocketBuildObjectiveStateEnum;
    for (const auto& [built, state, text] : {std::tuple{0.5, PayloadBuildObjectiveState, ""},
                                             {1.0, PayloadBuildObjectiveState, ""},
                                             {1.0, BuildObjectiveState, "Launch!"}}) {
        rocket.current = rocket.goal * built;
        rocket.state = state;
        player.game.World().Present();
        player.game.Command("advance 1.1");
        CHECK(engine::ui::TextOn(engine::ui::FindActive("P0H0/RocketText")) == text);
    }
}

TEST_CASE("Another tab takes the map's place")
{
    Explorer player(0);
    player.game.Command("tap Footer/Map/Tab");
    player.game.Command("advance 1");
    player.game.Command("tap Footer/Leaders/Tab");
    player.game.Command("advance 1");
    CHECK_FALSE(Explorer::Map().IsOpen());
    CHECK(Explorer::Sees("Footer/Leaders/Return"));
    player.game.Command("back");
    player.game.Command("advance 1");
    CHECK(Explorer::Sees("TechGoal"));
}

TEST_CASE("The map opens from the leaders' page, also when that leads to another hangar")
{
    Explorer player(0);
    OpenAllHangars();
    player.game.Command("tap Footer/Leaders/Tab");
    player.game.Command("advance 1");
    core::Get<production::CollectionCenter>().ChangeSelectedHangar(HangarId::SecondHangar);
    player.game.Command("tap Footer/Map/Tab");
    player.game.Command("advance 1");
    CHECK(Explorer::Map().IsOpen());
    CHECK(Explorer::Here() == HangarId::SecondHangar);
}

TEST_CASE("After the last place the map can still be moved, and the player starts there next time")
{
    const SaveFolder folder;
    {
        RunningGame game(folder.path);
        game.Load();
        for (const auto& place : progression::Places().GetAllHangarsBalance()) {
            if (place.hangarId != HangarId::FirstHangar) {
                Explorer::Session().Model().availableHangars.push_back(place.hangarId);
            }
        }
        ui::UniverseMap& map = Explorer::Map();
        map.Open();
        map.PlayUnlock(progression::Places().GetAllHangarsBalance().back().hangarId);
        game.Command("advance 20");
        CHECK_FALSE(map.IsCinematicRunning());
        CHECK(map.Drag().IsEnabled());
        const float before = map.Drag().Position().y;
        game.Command("drag 540 900 540 1500 0.2");
        game.Command("advance 1");
        CHECK(map.Drag().Position().y < before - 2);
    }
    RunningGame game(folder.path);
    game.Load();
    CHECK(Explorer::Map().IsOpen());
}

TEST_CASE("Planets and cards can be made deaf")
{
    Explorer player(0);
    ui::UniverseMap& map = Explorer::Map();
    map.Open();
    player.game.Command("advance 1");
    ui::Planet& home = *map.Galaxy().GetPlanet(HangarId::FirstHangar);
    engine::input::Touch touch;
    {
        const engine::Lock deaf = home.locks.Hold();
        const engine::Lock deafCard = map.Screen().GetCard(HangarId::FirstHangar)->Owner().rect->locks.Hold();
        home.OnTap(touch);
        player.game.Command("tap P0H0/Enter");
        CHECK(map.IsOpen());
    }
    home.OnTap(touch);
    CHECK_FALSE(map.IsOpen());
    CHECK(map.Screen().GetCard({77, 0}) == nullptr); // a friend's, from a newer game
}
