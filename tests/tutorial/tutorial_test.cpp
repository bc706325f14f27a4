#include "boosts/idle_reward_manager.h"
#include "boosts/incidents/incident_manager.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/save_folder.h"
#include "economy/balance/balance_database.h"
#include "economy/player/player.h"
#include "engine/ui/inspect.h"
#include "foundation/text/localization.h"
#include "game/running_game.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/crews/work_areas.h"
#include "production/hangar/hangar_manager.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "production/research/research_set.h"
#include "progression/map/places.h"
#include "services/remote_config/remote_config_manager.h"
#include "services/remote_value.h"
#include "tutorial/remote_settings.h"
#include "tutorial/steps/hangar.h"
#include "tutorial/tutorial_manager.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/hud/persistent_ui.h"
#include "ui/screen_player.h"

#include <doctest/doctest.h>
#include <fmt/format.h>

#include <tuple>
#include <utility>

using core::TutorialStepId;

namespace {

core::TutorialSequenceModel& Main()
{
    return *core::GameSession::Current()->Model().tutorial.sequences.front();
}

void HireEverybody()
{
    for (production::BaseWorkArea* area : production::WorkAreasOf(core::Get<production::Mission>())) {
        area->OverrideUnlockCost(foundation::Number::Zero);
        area->Unlock();
    }
}

engine::ui::Bounds PlaceOf(std::string_view path)
{
    return engine::ui::Describe(engine::ui::FindActive(path)).place;
}

bool Speaks()
{
    return !engine::ui::FindAll("Guide/Bubble").empty();
}

bool SpeaksAfter(float seconds, RunningGame& game)
{
    game.Command(fmt::format("advance {}", seconds));
    return Speaks();
}

/// Orrin shows where it belongs.
struct FirstBattery : ScreenPlayer {
    FirstBattery()
    {
        HireEverybody();
        core::GameSession::Current()->Model().totalRocketsLaunched = 3;
        economy::Player::Current().inventory.Add("boost_income_local_00");
        core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::UseBattery);
        game.Command("advance 15");
    }
};

} // namespace

TEST_CASE("The guide goes on where the save says, whatever stands there")
{
    const SaveFolder folder;
    core::TutorialModel older; // from before there was a guide
    RunningGame game(folder.path);
    game.Load();
    auto& tutorial = core::Get<tutorial::TutorialManager>();
    CHECK(tutorial.IsStepComplete(TutorialStepId::NewPlanetUnlock));
    CHECK_FALSE(tutorial.InProgress(core::TutorialSequenceId::Main));

    tutorial.SkipTo(TutorialStepId::HireElevator);
    CHECK(tutorial.IsStepComplete(TutorialStepId::HireDeliverer));
    CHECK(tutorial.InProgress(TutorialStepId::HireElevator));
    CHECK_FALSE(tutorial.WasStepTriggered(TutorialStepId::HireEngineer));

    // Done already, by a player who was faster than his guide.
    Main().currentSubStep = 1;
    HireEverybody();
    game.Command("advance 1");
    CHECK(tutorial.IsStepComplete(TutorialStepId::HireEngineer));
    CHECK(Main().currentSubStep == 0); // each step keeps its own

    Main().lastCompletedStep = -7; // a damaged save
    tutorial.Setup(core::GameSession::Current()->Model().tutorial);
    CHECK(tutorial.InProgress(TutorialStepId::GreetPlayerGalaxy));

    core::GameSession::Current()->Model().totalRocketsLaunched = 20;
    tutorial.Setup(older);
    CHECK_FALSE(tutorial.InProgress(core::TutorialSequenceId::Main));
    CHECK_FALSE(tutorial.InProgress(core::TutorialSequenceId::Dynamic));
}

TEST_CASE("A newcomer sees one button after the other")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::EnableElevatorDelivererButtons);
    const auto count = [&game](std::string_view path) {
        game.Command("advance 0.1");
        return engine::ui::FindAll(path).size();
    };
    const auto& mission = core::Get<production::Mission>();
    production::BaseWorkArea& floor = *mission.engineers.front();
    for (production::BaseWorkArea* area : std::initializer_list<production::BaseWorkArea*>{
             mission.deliverer.Get(), mission.elevator.Get(), &floor}) {
        CHECK(count("WorkAreaUI") == 1);
        CHECK(count("WorkAreaUI/Locked") == 1);
        REQUIRE(area->Unlock());
    }
    CHECK(count("WorkAreaUI/Unlocked") == 1);
    CHECK(count("PayloadUI") == 0);

    mission.wallet->Earn(foundation::Number(1000), economy::CurrencyEarnSource::Other);
    CHECK(count("PayloadUI") == 1);
    CHECK(count("WorkAreaUI") == 1);
    REQUIRE(floor.UpgradeFloor(9));
    CHECK(count("WorkAreaUI") == 3);
}

TEST_CASE("Orrin tells of new research once the player is in the place that brings it")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    core::GameSessionModel& model = core::GameSession::Current()->Model();
    model.totalRocketsLaunched = 5;
    const auto speaks = [&game] { return SpeaksAfter(3, game); };
    for (const core::HangarId place : {core::HangarId(9, 0), core::HangarId(0, 1)}) {
        model.availableHangars = {core::HangarId::FirstHangar, place};
        core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::NewResearches);
        CHECK_FALSE(speaks());
    }
    game.Command("tap Footer/Map/Tab");
    game.Command("advance 2");
    game.Command("tap P0H1/Enter");
    CHECK(speaks());
}

TEST_CASE("The lab opens in the midst of a mission, with the first research on the house")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    auto& tutorial = core::Get<tutorial::TutorialManager>();
    for (const int launches : {1, 2}) {
        core::GameSession::Current()->Model().totalRocketsLaunched = launches;
        tutorial.SkipTo(TutorialStepId::ResearchCenter);
        const auto& tab = ui::PersistentUI::Current()->Find<ui::CommandTableUI>()->ResearchCenterTab();
        CHECK(tab.WaitsFor().rockets == (launches == 1 ? "1" : "30%"));
        CHECK(engine::ui::TextOn(engine::ui::FindActive("Footer/Research/Rockets")) ==
              tab.WaitsFor().rockets);
    }
    game.Command("tap Footer/Research/Tab");
    CHECK(engine::ui::TextOn(engine::ui::FindActive("Lock/Reason")) ==
          "Opens when 30% of this rocket is built");
    const auto& mission = core::Get<production::Mission>();
    const auto canEnter = [&game] {
        game.Command("advance 2");
        return !engine::ui::FindAll("Footer/Research/Tab").empty() &&
               engine::ui::Describe(*engine::ui::FindAll("Footer/Research/Tab").front()).usable;
    };
    CHECK_FALSE(canEnter());
    mission.wallet->Earn(mission.objectives->RocketBuild().goal * 0.4, economy::CurrencyEarnSource::Other);
    REQUIRE(canEnter());

    const foundation::Number saved = mission.wallet->Current();
    const auto visit = [&game] {
        game.Command("tap Footer/Research/Tab");
        game.Command("advance 1");
    };
    visit();
    const foundation::Number price = mission.info->researches->Researches().front().Price().value;
    CHECK(mission.wallet->Current() == saved + price);
    core::Get<production::MissionEvents>().OnMissionStart(); // when every open step begins anew
    game.Command("advance 3");
    game.Command("tap Talk/Anywhere"); // what it is good for
    game.Command("advance 1");
    game.Command("tap Footer/Research/Return");
    visit();
    CHECK(mission.wallet->Current() == saved + price); // once
}

TEST_CASE("Orrin pays for the Moon on the map, where his money can't go to the crews")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    core::GameSession::Current()->Model().totalRocketsLaunched = 3;
    core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::NewPlanetUnlock);
    const auto pointsAtMap = [&game] {
        game.Command("advance 1");
        return !engine::ui::FindAll("Guide/Hand").empty();
    };
    const auto& wallet = *core::Get<production::Mission>().wallet;
    const foundation::Number saved = wallet.Current();
    game.Command("advance 2");
    game.Command("tap Talk/Anywhere");
    CHECK(pointsAtMap());
    CHECK(wallet.Current() == saved);

    game.Command("tap Footer/Map/Tab");
    game.Command("advance 4"); // a rocket shows the way first
    game.Command("tree");
    CHECK(engine::ui::Describe(engine::ui::FindActive("P0H1/Buy")).usable);
    const auto& moon = *progression::Places().GetHangarBalance(core::HangarId::SecondHangar);
    CHECK(wallet.Current() == moon.unlockCost); // what he had counts

    // Whoever spends it all the same isn't sent where he can't pay.
    game.Command("tap Footer/Map/Return");
    CHECK(pointsAtMap());
    game.Command("option Coins 5");
    CHECK_FALSE(pointsAtMap());
}

TEST_CASE("Whoever doesn't heed Orrin sees all of the game after five rockets")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    auto& tutorial = core::Get<tutorial::TutorialManager>();
    tutorial.SkipTo(TutorialStepId::FirstPlanetProgress);
    for (const int launches : {1, 2, 3, 4, 5}) {
        core::GameSession::Current()->Model().totalRocketsLaunched = launches;
        core::Get<production::MissionEvents>().OnMissionStart();
        game.Command("advance 1");
    }
    CHECK_FALSE(tutorial.InProgress(core::TutorialSequenceId::Main));
}

TEST_CASE("Orrin reminds those who spend their payload's money on the crews")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    HireEverybody();
    core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::BuyPayload);
    const auto& mission = core::Get<production::Mission>();
    const auto shows = [&game](const char* part) {
        game.Command("advance 2");
        return !engine::ui::FindAll(part).empty();
    };
    game.Command("option Coins 200");
    CHECK(shows("Guide/Hand"));
    game.Command("option Coins 0");
    CHECK_FALSE(shows("Guide/Hand"));
    CHECK_FALSE(shows("Guide/Frame")); // the rocket isn't built yet

    mission.wallet->Earn(mission.objectives->RocketBuild().goal, economy::CurrencyEarnSource::Other);
    game.Command("option Coins 0");
    CHECK(shows("Guide/Frame"));
    game.Command("option Coins 200");
    CHECK(shows("Guide/Hand"));
}

TEST_CASE("Orrin speaks of an empty rocket once a mission, however often its money goes to the crews")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    HireEverybody();
    core::GameSession::Current()->Model().totalRocketsLaunched = 1;
    core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::HelpWithPayload);
    const auto& mission = core::Get<production::Mission>();
    mission.wallet->Earn(mission.objectives->RocketBuild().goal, economy::CurrencyEarnSource::Other);
    for (const bool speaks : {true, false}) {
        game.Command("option Coins 0");
        CHECK(SpeaksAfter(14, game) == speaks);
        game.Command("option Coins 200");
        game.Command("advance 2");
        CHECK_FALSE(engine::ui::FindAll("Guide/Hand").empty());
    }
}

TEST_CASE("Orrin shows what to spend coins on while the first rocket is built, and no longer")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    HireEverybody();
    core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::LaunchFirstRocket);
    const auto pointsAt = [](const char* button) {
        const engine::ui::Bounds place = PlaceOf(button);
        return place.Contains(PlaceOf("Guide/Ring").Centre());
    };
    game.Command("option SkipCurrentObjective"); // the payload
    game.Command("option Coins 500");
    game.Command("advance 10");
    CHECK(pointsAt("WorkAreaUI[3]/Unlocked"));
    game.Command("tap WorkAreaUI[3]/Unlocked");
    game.Command("advance 1");
    CHECK(pointsAt("UpgradePanel/Buy"));
    game.Command("option SkipCurrentObjective");
    game.Command("advance 3");
    for (const char* time : {"first", "again"}) { // he has looked away before he could read
        CAPTURE(time);
        CHECK(pointsAt("UpgradePanel/Close")); // it lies over the way
        CHECK_FALSE(Speaks());
        game.Command("tap UpgradePanel/Close");
        CHECK(SpeaksAfter(1, game));
        CHECK(pointsAt("ObjectiveManagerUI/Launch"));
        game.Command("tap WorkAreaUI[3]/Unlocked");
        game.Command("advance 1");
    }
}

TEST_CASE("Orrin points twice at the carriers who hold the others back, and then leaves it at that")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    HireEverybody();
    core::GameSession::Current()->Model().totalRocketsLaunched = 2;
    game.Command("option Coins 1e9");
    const auto& mission = core::Get<production::Mission>();
    REQUIRE(mission.elevator->UpgradeFloor(60));
    REQUIRE(mission.engineers.front()->UpgradeFloor(40));
    core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::HelpWithDelivererBottleneck);
    int times = 0;
    bool wasSpeaking = false;
    for (int i = 0; i < 100; ++i) {
        const bool speaks = SpeaksAfter(3, game);
        times += speaks && !wasSpeaking;
        wasSpeaking = speaks;
    }
    CHECK(times == 2);
}

TEST_CASE("Orrin reminds of batteries once two rockets have left without any")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    HireEverybody();
    core::GameSessionModel& model = core::GameSession::Current()->Model();
    model.totalRocketsLaunched = 5;
    economy::Inventory& inventory = economy::Player::Current().inventory;
    const economy::ItemReference battery = inventory.Add("boost_income_local_00", 2);
    auto& mission = core::Get<production::Mission>();
    mission.objectives->ForceUpdateProgress(mission.objectives->RocketBuild().goal * 0.4);
    core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::BatteriesUnused);
    game.Command("advance 0.5");
    REQUIRE(inventory.ApplyIncomeBoost(battery));
    const auto speaks = [&game] { return SpeaksAfter(5, game); };
    CHECK_FALSE(speaks());
    model.totalRocketsLaunched = 7;
    CHECK(speaks());
}

TEST_CASE("The first visitor is announced to who can reach him")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    HireEverybody();
    core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::FirstAdCurrency);
    game.Command("option BringGift");
    const auto speaks = [&game] { return SpeaksAfter(2, game); };
    CHECK_FALSE(speaks()); // he is still to come into the picture
    CHECK(speaks());
    game.Command("tap WorkAreaUI[1]/Unlocked");
    CHECK_FALSE(speaks());
    game.Command("tap UpgradePanel/Close");
    CHECK(speaks());
}

TEST_CASE("Orrin waits until a player who comes back has his money")
{
    struct Pay final : boosts::IIdleRewardPopup {
        bool pending = true;
        bool IsPending() const override { return pending; }
        void Open(const boosts::IdleRewardOffer&) override {}
        void Close() override {}
    };
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    HireEverybody();
    Pay pay;
    core::Get<boosts::IdleRewardManager>().popup = [&pay] { return &pay; };
    core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::FirstAdCurrency);
    game.Command("option BringGift");
    CHECK_FALSE(SpeaksAfter(2, game));
    pay.pending = false;
    CHECK(SpeaksAfter(2, game));
}

TEST_CASE("Orrin repeats what the player can't have read, but not long afterwards")
{
    struct Case {
        TutorialStepId step;
        std::string look;
        std::string opened;
        std::string busy;
        bool isRepeated;
    };
    const Case cases[] = {{TutorialStepId::FirstAdCurrency, "0.1", "tap WorkAreaUI[1]/Unlocked", "20", true},
                          {TutorialStepId::FirstAdCurrency, "1.5", "tap WorkAreaUI[1]/Unlocked", "5", true},
                          {TutorialStepId::FirstAdCurrency, "1.5", "tap WorkAreaUI[1]/Unlocked", "20", false},
                          {TutorialStepId::OneMoreLaunch, "5", "tap Header/Settings", "5", false}};
    for (const Case& each : cases) {
        CAPTURE(each.step);
        CAPTURE(each.look);
        CAPTURE(each.busy);
        const SaveFolder folder;
        RunningGame game(folder.path);
        game.Load();
        HireEverybody();
        core::GameSession::Current()->Model().totalRocketsLaunched = 2;
        game.Command("option AdCurrency 5");
        economy::Player::Current().rewards.ClaimDailyReward();
        core::Get<tutorial::TutorialManager>().SkipTo(each.step);
        for (int i = 0; i < 50 && !Speaks(); ++i) {
            game.Command("advance 0.1");
        }
        REQUIRE(Speaks());
        game.Command("advance " + each.look);
        game.Command(each.opened);
        game.Command("advance " + each.busy);
        CHECK_FALSE(Speaks());
        game.Command("back");
        game.Command("advance 2");
        CHECK(Speaks() == each.isRepeated);
    }
}

TEST_CASE("Orrin speaks for as long when nobody looks")
{
    const auto speaksFor = [](bool isWatched) {
        const SaveFolder folder;
        RunningGame game(folder.path);
        game.Load();
        HireEverybody();
        core::Get<tutorial::TutorialManager>().Say("Main/tutorial_hire_engineer_01", true);
        int moments = 0;
        while (moments < 200 && SpeaksAfter(0.1f, game)) {
            if (++moments == 15) {
                game.Command("tap Footer/Research/Tab"); // where he has to make room
            }
            if (isWatched) {
                game.Command("tree");
            }
        }
        return moments;
    };
    CHECK(speaksFor(false) == speaksFor(true));
}

TEST_CASE("The guide moves no camera in flight, nor afterwards, whether or not somebody looks")
{
    const auto heightAfterFlight = [](bool isWatched) {
        const SaveFolder folder;
        RunningGame game(folder.path);
        game.Load();
        HireEverybody();
        game.Command("option SkipCurrentObjective");
        game.Command("option SkipCurrentObjective"); // the payload
        game.Command("advance 1");
        const auto fly = [&](int frames) {
            for (int frame = 0; frame < frames; ++frame) {
                game.Command("advance 0.016");
                if (isWatched) {
                    game.World().Present();
                }
            }
        };
        game.Command("tap ObjectiveManagerUI/Launch");
        fly(400);
        tutorial::LookAtTop();
        fly(100);
        const auto& camera = core::Get<production::HangarCameraManager>().Drag();
        CHECK_FALSE(camera.IsEnabled());
        core::Get<production::HangarManager>().EndMission();
        fly(100);
        return camera.Position().y;
    };
    CHECK(heightAfterFlight(false) == heightAfterFlight(true));
}

TEST_CASE("No tap throws away a page that is still being written")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    core::Get<tutorial::TutorialManager>().Say("Main/tutorial_greet_player_galaxy_01", false);
    game.Command("advance 0.2");
    const auto tap = [&game](const char* wait) {
        const std::string page = game.Command("get Words");
        game.Command("tap Talk/Anywhere");
        game.Command(std::string("advance ") + wait);
        const bool isOpen = !engine::ui::FindAll("Guide/Talk").empty();
        return isOpen && game.Command("get Words") == page;
    };
    CHECK(tap("0.1")); // the rest of it appears
    CHECK(tap("0.5")); // too soon to have read that
    CHECK_FALSE(tap("3"));
    CHECK_FALSE(tap("0.1")); // it had written itself
    CHECK(engine::ui::FindAll("Guide/Talk").empty());
}

TEST_CASE("The first fire breaks out once, however soon the player flies home")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    core::GameSession& session = *core::GameSession::Current();
    game.Command("option SkipTutorial");
    game.Command("option TotalRocketsLaunched 7");
    economy::Player::Current().softCurrencyWallet.EarnSilent(foundation::Number(1e9),
                                                             economy::CurrencyEarnSource::Hack);
    REQUIRE(session.UnlockHangar(core::HangarId::SecondHangar));
    session.ChangeGameContext(core::HangarId::SecondHangar);
    game.Command("advance 3");
    HireEverybody();

    auto& tutorial = core::Get<tutorial::TutorialManager>();
    auto& incidents = core::Get<boosts::IncidentManager>();
    game.Command("option EnterSeason");
    game.Command("advance 3");
    tutorial.SkipTo(TutorialStepId::FirstDynamicEvent);
    game.Command("advance 3");
    REQUIRE(core::HangarSession::Current()->Info().HangarId().IsSeasonal());
    CHECK(incidents.Active().empty()); // nobody is called away from there
    session.ChangeGameContext(core::HangarId::FirstHangar);
    game.Command("advance 5");
    REQUIRE(incidents.Find(core::HangarId::SecondHangar));
    while (!incidents.Active().empty()) {
        incidents.Help(core::HangarId::SecondHangar);
    }
    core::Get<production::MissionEvents>().OnMissionStart();
    game.Command("advance 3");
    CHECK(incidents.Active().empty());
    CHECK(tutorial.IsStepComplete(TutorialStepId::FirstDynamicEvent));
}

TEST_CASE("Remote values leave out steps and pages")
{
    const std::string term = "two\fpages";
    CHECK(tutorial::PagesOf(TutorialStepId::BuyPayload, term) == std::vector<std::string>{"two", "pages"});
    CHECK(tutorial::Pages("\\fnot\\f\fempty\\f") == std::vector<std::string>{"not", "empty"});
    // Some lines have a page that only remote values bring out.
    for (const auto& [step, line] : std::initializer_list<std::pair<TutorialStepId, const char*>>{
             {TutorialStepId::UseBattery, "Main/tutorial_use_battery_01"},
             {TutorialStepId::HelpWithBottleneck, "Main/tutorial_help_with_bottleneck_01"},
             {TutorialStepId::NewPlanetUnlock, "Main/tutorial_new_planet_unlock_03"}}) {
        CHECK(tutorial::Pages(foundation::Translate(line)).size() == 2);
        CHECK(tutorial::PagesOf(step, line).size() == 1);
    }
    const char* name = "tutorialSettingsV8";
    SetRemotely(name, R"({"entries":[{"step":"buypayload","skip":true,
                         "speechSettings":[{"speechTerm":"two\fpages","dialogSkips":[true,false]},
                                           {"speechTerm":"not\fa word","dialogSkips":[true]}]}]})");
    CHECK(tutorial::IsSkipped(TutorialStepId::BuyPayload));
    CHECK_FALSE(tutorial::IsSkipped(TutorialStepId::HireElevator));
    CHECK(tutorial::PagesOf(TutorialStepId::BuyPayload, term) == std::vector<std::string>{"pages"});
    CHECK(tutorial::PagesOf(TutorialStepId::BuyPayload, "not\fa word").empty());
    SetRemotely(name, R"({"entries":[]})");
}

TEST_CASE("A newcomer buys his first hangar, or enters it at once when remote values leave that step out")
{
    const SaveFolder folder;
    RunningGame game(folder.path);
    game.Load();
    game.Command("tap Footer/Map/Tab");
    auto& tutorial = core::Get<tutorial::TutorialManager>();
    tutorial.SkipTo(TutorialStepId::EnableElevatorDelivererButtons);
    tutorial.SkipTo(TutorialStepId::EnterFirstSpaceCenter);
    const char* name = "tutorialSettingsV8";
    for (const auto& [step, button] : {std::pair("EnableElevatorDelivererButtons", "P0H0/Buy"),
                                       std::pair("EnterFirstSpaceCenter", "P0H0/Enter")}) {
        SetRemotely(name, fmt::format(R"({{"entries":[{{"step":"{}","skip":true}}]}})", step));
        core::Get<services::RemoteConfigManager>().OnFetchApplied();
        game.Command("advance 1");
        game.Command("tree");
        CHECK(engine::ui::FindAll(button).size() == 1);
    }
    SetRemotely(name, R"({"entries":[]})");
}

TEST_CASE("Orrin says who has paid for the second hangar")
{
    for (const auto& [coins, words] :
         {std::pair(0, "I paid what was missing"), std::pair(1'000'000, "you paid for it")}) {
        const SaveFolder folder;
        RunningGame game(folder.path);
        game.Load();
        core::GameSession::Current()->Model().totalRocketsLaunched = 3;
        game.Command(fmt::format("option Coins {}", coins));
        core::Get<tutorial::TutorialManager>().SkipTo(TutorialStepId::NewPlanetUnlock);
        const auto hear = [&game] {
            for (int i = 0; engine::ui::FindAll("Guide/Words").empty(); ++i) {
                REQUIRE(i < 60);
                game.Command("advance 0.5");
                if (!engine::ui::FindAll("ItemEarned/CloseButton").empty()) {
                    game.Command("tap ItemEarned/CloseButton");
                }
            }
            std::string heard = engine::ui::TextOn(engine::ui::FindActive("Guide/Words"));
            game.Command("advance 3");
            game.Command("tap Talk/Anywhere");
            game.Command("advance 1");
            return heard;
        };
        hear();
        game.Command("tap Footer/Map/Tab");
        game.Command("advance 6");
        game.Command("tap P0H1/Buy");
        const std::string heard = hear();
        CAPTURE(heard);
        CHECK(heard.find(words) != std::string::npos);
    }
}

TEST_CASE_FIXTURE(FirstBattery, "Orrin doesn't hide the place that he speaks of")
{
    game.Command("tap Footer/Map/Tab");
    game.Command("advance 3");
    game.Command("tree"); // the map shows its cards to those who look
    game.Command("option ShowBigOrrin Main/tutorial_first_planet_progress_02");
    game.Command("advance 2");
    CHECK(PlaceOf("Guide/Speaker").Shared(PlaceOf("P0H1/Buy")).IsEmpty());
}

TEST_CASE_FIXTURE(ScreenPlayer, "Orrin's bubble lies over no open panel")
{
    HireEverybody();
    Do({"option SkipTutorial", "option ShowOrrin Main/tutorial_first_planet_progress_02", "advance 1"});
    CHECK_FALSE(PlaceOf("Guide/Bubble").IsEmpty());
    Do({"tap WorkAreaUI/Unlocked"});
    CHECK(PlaceOf("Guide/Bubble").Shared(PlaceOf("UpgradePanel")).IsEmpty());
}

TEST_CASE("In the hangar, Orrin stands beside whom he speaks of, and the hangar on his board")
{
    for (const auto& [step, rockets, meant] :
         {std::tuple(TutorialStepId::HireDeliverer, 0, "WorkAreaUI/Locked"),
          std::tuple(TutorialStepId::NewLeaderUnlocked, 2, "ReadySign/ReadyToJoin")}) {
        CAPTURE(meant);
        const SaveFolder folder;
        RunningGame game(folder.path);
        game.Load();
        if (rockets > 0) {
            HireEverybody();
        }
        core::GameSession::Current()->Model().totalRocketsLaunched = rockets;
        game.Command("option AddItem super_worker_01 10"); // a leader, who waits to join
        core::Get<tutorial::TutorialManager>().SkipTo(step);
        game.Command("advance 3");
        game.Command("tree");
        const engine::ui::Bounds seen = PlaceOf(meant);
        CHECK(seen.min.y > PlaceOf("Guide/Board").max.y);
        for (const char* part : {"Speaker/Figure/Head", "Speaker/Figure/Body"}) {
            CHECK_FALSE(PlaceOf(part).Contains(seen.Centre()));
        }
        game.Command("tap Talk/Anywhere");
        game.Command("advance 3");
        game.Command("tree");
        CHECK(PlaceOf(meant).max.y < seen.min.y); // and back
    }
}

TEST_CASE_FIXTURE(FirstBattery, "The hand hides no crew's level while it shows where batteries belong")
{
    for (int i = 0; i < 9; ++i) {
        game.Command("advance 0.1");
        for (engine::Object* crew : engine::ui::FindAll("WorkAreaUI/Unlocked")) {
            CHECK(engine::ui::Describe(*crew).place.Shared(PlaceOf("Guide/Hand")).IsEmpty());
        }
    }
}
