#include "boosts/actors/instant_boost_manager.h"
#include "boosts/gifts/gift_manager.h"
#include "boosts/incidents/incident_manager.h"
#include "boosts/income_boost.h"
#include "boosts/pickups/pickups.h"
#include "boosts/roulette/boost_roulette.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/save/hangar_models.h"
#include "core/save/save_folder.h"
#include "economy/player/player.h"
#include "engine/data/json.h"
#include "engine/scene/world.h"
#include "engine/ui/inspect.h"
#include "game/running_game.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/crews/work_areas.h"
#include "production/crews/work_bench.h"
#include "production/crews/worker.h"
#include "production/mission/hangar.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "production/research/research_center.h"
#include "screens/incident/incident_scene.h"
#include "services/ads/ad_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/closeable_ui_manager.h"

#include <doctest/doctest.h>

#include <set>

using boosts::IncidentKind;
using core::HangarId;
using foundation::Number;

namespace {

// A player with two hangars at work, in the first one.
struct Surprised {
    Surprised()
    {
        game.Load();
        game.Command("option SkipMissions 3");
        game.Command("option UnlockAllHangars");
        HireCrews(HangarId::SecondHangar).UpdateLastVisitedDate();
        game.Command("option Coins 1e15");
        game.Command("option OpenAllFloors");
        game.Command("option LevelUpEverything 60");
        Run(5);
    }

    static core::GameInfo& HireCrews(HangarId where)
    {
        core::GameInfo& hangar = *core::GameSession::Current()->Hangar(where);
        hangar.AddFloor()->locked = hangar.Elevator()->locked = hangar.Deliverer()->locked = false;
        return hangar;
    }
    void Run(double seconds) { game.Command(fmt::format("advance {}", seconds)); }
    static boosts::IncidentManager& Incidents() { return core::Get<boosts::IncidentManager>(); }
    static production::Mission& Mission() { return core::Get<production::Mission>(); }
    static core::GameInfo& Here() { return core::HangarSession::Current()->Info(); }
    static economy::Player& Player() { return core::Get<economy::Player>(); }

    SaveFolder folder;
    RunningGame game{folder.path};
};

const std::string Settings = R"({"newEventTimerMin": 5, "newEventTimerMax": 5, "maxSimultaneousEvents": 1,
    "eventSettings": [{"eventId": EVENT, "unlockAt": "P0H0", "goalMin": GOAL, "goalMax": 9, "maxReward": 10}]})";

bool CanRead(std::string settings, std::string_view event, std::string_view goal)
{
    settings.replace(settings.find("EVENT"), 5, event);
    settings.replace(settings.find("GOAL"), 4, goal);
    boosts::IncidentSettings read;
    return engine::FromJson(settings, read);
}

} // namespace

TEST_CASE("Incident settings that nobody could play with are refused")
{
    CHECK(CanRead(Settings, "0", "9"));
    CHECK_FALSE(CanRead(Settings, "0", "10"));
    CHECK_FALSE(CanRead(Settings, "0", "0"));
    CHECK_FALSE(CanRead(Settings, "99", "9"));
    std::string noPlace = Settings;
    noPlace.replace(noPlace.find("P0H0"), 4, "home");
    CHECK_FALSE(CanRead(noPlace, "0", "9"));
}

TEST_CASE("Incidents break out where the player has been away for long, one in each hangar")
{
    Surprised play;
    auto& incidents = play.Incidents();
    incidents.Evaluate();
    CHECK(incidents.Active().empty());
    play.game.World().Time().Skip(4 * 3600);
    incidents.Evaluate();
    incidents.Evaluate();
    REQUIRE(incidents.Active().size() == 1);
    const auto incident = incidents.Find(HangarId::SecondHangar);
    REQUIRE(incident);

    // What his taps have done fades, and the last one pays once.
    const Number before = play.Player().softCurrencyWallet.Current();
    incidents.Help(HangarId::SecondHangar);
    CHECK(incident->Progress() > 0);
    play.game.World().Time().Skip(20);
    CHECK(incident->Progress() == 0);
    int settled = 0;
    Number prize;
    incidents.OnSettled.Always([&](const boosts::Incident&, const economy::Currency& paid) {
        ++settled;
        prize = paid.value;
    });
    for (int tap = 0; tap < 100; ++tap) {
        incidents.Help(HangarId::SecondHangar);
    }
    CHECK(settled == 1);
    CHECK(prize > Number::Zero);
    CHECK(play.Player().softCurrencyWallet.Current() == before + prize);
}

TEST_CASE("Whoever comes back after hours is needed somewhere")
{
    const SaveFolder folder;
    {
        RunningGame evening(folder.path);
        evening.Load();
        core::GameSessionModel& saved = core::GameSession::Current()->Model();
        saved.totalRocketsLaunched = 6;
        saved.availableHangars = {HangarId::FirstHangar, HangarId::SecondHangar};
        Surprised::HireCrews(HangarId::SecondHangar);
    }
    RunningGame morning(folder.path);
    morning.World().Time().Simulate(engine::DateTime(2026, 1, 6, 8, 0, 0));
    morning.Load();
    CHECK(Surprised::Incidents().Find(HangarId::SecondHangar));
}

TEST_CASE_FIXTURE(Surprised, "Of several hangars the one that was left alone longest is in trouble first")
{
    const HangarId third(0, 2);
    HireCrews(third).UpdateLastVisitedDate();
    game.World().Time().Skip(3600);
    core::GameSession::Current()->Hangar(HangarId::SecondHangar)->UpdateLastVisitedDate();
    game.World().Time().Skip(4 * 3600);
    Incidents().Evaluate();
    CHECK(Incidents().Find(third));
}

TEST_CASE("Incidents come by themselves from the first one on, which the guide helps with")
{
    Surprised play;
    auto& incidents = play.Incidents();
    const auto evaluate = [&] {
        play.game.World().Time().Skip(4 * 3600);
        incidents.Evaluate();
    };
    core::GameSession::Current()->Model().totalRocketsLaunched = 6;
    core::Get<tutorial::TutorialManager>().SkipTo(core::TutorialStepId::FirstDynamicEvent);
    evaluate();
    CHECK(incidents.Active().empty());

    play.Run(5);
    REQUIRE(incidents.Find(HangarId::SecondHangar));
    core::GameSession::Current()->ChangeGameContext(HangarId::SecondHangar);
    play.Run(20);
    while (incidents.Find(HangarId::SecondHangar)) {
        incidents.Help(HangarId::SecondHangar);
    }
    play.Run(3);
    play.game.Command("tap 500 1500"); // the prize has been seen
    play.Run(15);                      // and Orrin has said his last words
    evaluate();
    CHECK(incidents.Find(HangarId::FirstHangar));
}

TEST_CASE("An incident keeps its crew from working until it is over, whatever happens meanwhile")
{
    Surprised play;
    for (const auto& [kind, station] : {std::pair{IncidentKind::Fire, core::Workstation::Platform},
                                        {IncidentKind::Party, core::Workstation::Deliverer},
                                        {IncidentKind::ElectricalSurge, core::Workstation::Platform},
                                        {IncidentKind::BrokenElevator, core::Workstation::Elevator},
                                        {IncidentKind::Gravity, core::Workstation::Platform}}) {
        CAPTURE(static_cast<int>(kind));
        REQUIRE(play.Incidents().BreakOut(play.Here(), kind));
        const auto incident = play.Incidents().Find(play.Here().HangarId());
        production::BaseWorkArea& area = *production::FindWorkArea(play.Mission(), incident->Floor());
        CHECK(area.Workstation() == station);
        const auto someoneWorks = [&area] {
            return std::ranges::any_of(area.Workers(),
                                       [](const auto& worker) { return worker->IsWorking(); });
        };
        play.Run(20);
        area.WorkBenchSource()->IncrementLoad(Number(1e9));
        production::Hangar::Current().OnSuperWorkerChange(); // another crew comes
        play.Run(5);
        CHECK_FALSE(someoneWorks());
        while (play.Incidents().Find(play.Here().HangarId())) {
            play.Incidents().Help(play.Here().HangarId());
        }
        play.Run(2.5);
        CHECK_FALSE(someoneWorks());
        area.WorkBenchSource()->IncrementLoad(Number(1e9));
        play.Run(1);
        CHECK(someoneWorks());
        for (const auto& worker : area.Workers()) {
            CHECK((station == core::Workstation::Elevator || worker->Owner().Position().y == 0));
        }
        play.game.Command("tap 500 1500"); // the prize has been seen
        play.Run(3);
    }
}

TEST_CASE_FIXTURE(Surprised, "Whoever taps every few seconds ends an incident")
{
    const HangarId there = HangarId::SecondHangar;
    for (const auto& kind : boosts::IncidentSettings::Current().eventSettings) {
        CAPTURE(static_cast<int>(kind.eventId));
        REQUIRE(Incidents().BreakOut(*core::GameSession::Current()->Hangar(there), kind.eventId));
        int taps = 0;
        for (; Incidents().Find(there) && taps < 200; ++taps) {
            game.World().Time().Skip(2.5);
            Incidents().Help(there);
        }
        CHECK(taps >= kind.goalMin);
        CHECK(taps <= kind.goalMax * 2);
    }
}

TEST_CASE("An incident outlasts a launch and is there again with the next mission")
{
    Surprised play;
    REQUIRE(play.Incidents().BreakOut(play.Here(), IncidentKind::Gravity));
    play.Run(3);
    play.game.Command("option SkipMissions 1");
    play.Run(3);
    play.game.Command("tap Warning");
    CHECK(play.Incidents().Find(play.Here().HangarId())->Progress() > 0);

    const auto isSeen = [&] { return !play.Mission().Owner().FindAll<ui::IncidentScene>().empty(); };
    CHECK(isSeen());
    play.game.Command("option SkipCurrentObjective");
    play.game.Command("option SkipCurrentObjective");
    play.Mission().objectives->CompleteLaunch();
    play.Run(0.5);
    CHECK_FALSE(isSeen());
}

TEST_CASE("The fewer people there are, the more often one of them drops something")
{
    const boosts::PickupRules rules;
    const auto chance = [&](int trip, int crew) { return doctest::Approx(rules.ChanceOn(trip, crew)); };
    CHECK(chance(0, 1) == 0.4);
    CHECK(chance(1, 1) == 0.75);
    CHECK(chance(2, 1) == 0.575);
    CHECK(chance(7, 1) == 0.4);
    CHECK(chance(1, 2) == 0.5);
    CHECK(chance(1, 3) == 0.375);
    CHECK(chance(1, 9) == 0.375);
}

TEST_CASE("What somebody has dropped pays once, and nothing when it is left lying")
{
    Surprised play;
    std::vector<production::PickupNews> news;
    core::Get<production::MissionEvents>().OnPickup.Always(
        [&](const production::PickupNews& pickup) { news.push_back(pickup); });
    auto& pickups = *play.Mission().Owner().Get<boosts::Pickups>();
    const production::Worker& worker = *play.Mission().engineers.front()->Workers().front();
    engine::input::Touch finger;
    const auto drop = [&](int load) -> boosts::Pickup& {
        pickups.Drop(worker, Number(load));
        const std::vector<boosts::Pickup*> all = pickups.Owner().FindAll<boosts::Pickup>();
        return **std::ranges::find(all, Number(load), &boosts::Pickup::Load);
    };
    boosts::Pickup& taken = drop(1000);
    taken.OnPress(finger);
    taken.OnPress(finger);
    REQUIRE(news.size() == 1);
    CHECK((news[0].isCash || (news[0].amount >= Number(600) && news[0].amount <= Number(1200))));

    play.Run(1);
    boosts::Pickup& left = drop(2000);
    play.Run(8);
    left.OnPress(finger);
    CHECK(news.size() == 1);

    core::Get<production::HangarCameraManager>().Drag().MoveToBot();
    drop(3000);
    play.Run(1);
    engine::World::Current().Present();
    glm::vec2 at{0};
    engine::ui::FindTouchable("Pickup", at);
    // A finger that slides over it takes it, and whatever else lies on its way.
    play.game.Command(fmt::format("drag 1060 {} {} {} 0.3", at.y, at.x, at.y));
    CHECK(news.size() > 1);
}

TEST_CASE("Whoever takes gifts finds better ones, and whoever leaves them finds smaller ones")
{
    Surprised play;
    auto& gifts = core::Get<boosts::GiftManager>();
    core::RandomRewardsModel& saved = core::GameSession::Current()->Model().randomRewards;
    CHECK(gifts.Draw().isFree);
    const boosts::Gift first = gifts.Draw();
    const Number before = play.Player().softCurrencyWallet.Current();
    gifts.Give(first);
    CHECK(play.Player().softCurrencyWallet.Current() == before + first.reward.value);
    CHECK_FALSE(gifts.Draw().isFree);
    for (int taken = 1; taken < 4; ++taken) {
        CHECK(saved.prizeTier == core::PrizeTier::Default);
        gifts.Give(first);
    }
    CHECK(saved.prizeTier == core::PrizeTier::High);
    const auto refuse = [&](int times) {
        for (int i = 0; i < times; ++i) {
            gifts.OnRefuse();
        }
        return saved.prizeTier;
    };
    CHECK(refuse(1) == core::PrizeTier::High);
    CHECK(refuse(1) == core::PrizeTier::Default);
    CHECK(refuse(3) == core::PrizeTier::Default); // each step down takes its own time
    CHECK(refuse(1) == core::PrizeTier::Low);

    // The dog's boost makes more of coins.
    core::Get<boosts::InstantBoostManager>().ApplyBoost();
    boosts::Gift coins = gifts.Draw();
    for (int draws = 0; draws < 100 && coins.type != boosts::GiftType::SoftCurrency; ++draws) {
        coins = gifts.Draw();
    }
    CHECK(coins.reward.value > coins.plain.value);
}

TEST_CASE("The crane waits for as long as its gift is looked at, and flies away with what is refused")
{
    Surprised play;
    auto& gifts = core::Get<boosts::GiftManager>();
    gifts.BringNow();
    REQUIRE(gifts.Visitor());
    play.Run(5);
    play.game.Command("tap PrizeCrane");
    play.game.Command("back"); // while it is handed over
    play.Run(40);
    CHECK(ui::CloseableUIManager::Current()->OpenCloseableCount() == 1);
    REQUIRE(gifts.Visitor());
    play.game.Command("tap Close");
    play.Run(1);
    CHECK_FALSE(gifts.Visitor());
    CHECK(core::GameSession::Current()->Model().randomRewards.iteration == 1);
    play.Run(3);
    CHECK_FALSE(play.Mission().Owner().Child("PrizeCrane"));
}

TEST_CASE_FIXTURE(Surprised, "What is researched for the dog and the wheel is what they bring")
{
    using core::ResearchId;
    game.Command("option HardCurrency 10000");
    game.Command("option AdCurrency 10000");
    const auto& dog = core::Get<boosts::InstantBoostManager>();
    auto& wheel = core::Get<boosts::BoostRoulette>();
    const auto strongest = [&wheel] {
        int multiplier = 0;
        wheel.Refresh();
        for (const auto& slice : wheel.Slices()) {
            const auto* boost = std::get_if<boosts::BoostPrize>(&slice.prize);
            multiplier = std::max(multiplier, boost ? boost->multiplier : 0);
        }
        return multiplier;
    };
    const double duration = dog.Duration();
    const float multiplier = dog.Multiplier();
    const int prize = strongest();
    for (const ResearchId id : {ResearchId::DogTricks, ResearchId::DogTreats, ResearchId::HighTorque}) {
        REQUIRE(core::Get<production::ResearchCenter>().Global().Upgrade(id));
    }
    CHECK(dog.Duration() == duration + 3);
    CHECK(dog.Multiplier() == multiplier + 1);
    CHECK(strongest() == prize + 1);
}

TEST_CASE_FIXTURE(Surprised,
                  "The dog's boost gets back the time of an ad, but not that of a night in the middle of it")
{
    auto& dog = core::Get<boosts::InstantBoostManager>();
    auto& ads = core::Get<services::AdManager>();
    const auto watch = [&](const char* meanwhile) {
        dog.ApplyBoost();
        ads.OnAdStart();
        game.Command(meanwhile);
        ads.OnAdFinish();
        return boosts::TimeLeft(*dog.ActiveBoost()).TotalSeconds();
    };
    CHECK(watch("advance 30") == doctest::Approx(dog.Duration()).epsilon(0.02));
    CHECK(watch("away 30000") <= 60);

    // One that plays longer than the boost would have lasted
    dog.ApplyBoost();
    game.Command("advance 57");
    const double left = boosts::TimeLeft(*dog.ActiveBoost()).TotalSeconds();
    REQUIRE(left < 4);
    ads.ShowRewardedAd(services::AdType::Rewarded, "Other", [] {});
    while (ads.IsShowing()) {
        game.Command("advance 0.5");
    }
    REQUIRE(dog.ActiveBoost());
    CHECK(boosts::TimeLeft(*dog.ActiveBoost()).TotalSeconds() == doctest::Approx(left).epsilon(0.3));
}
