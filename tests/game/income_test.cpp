#include "boosts/actors/instant_boost_manager.h"
#include "boosts/incidents/incident_manager.h"
#include "boosts/income_boost_manager.h"
#include "boosts/production_rate.h"
#include "boosts/roulette/roulette_prize.h"
#include "core/save/save_folder.h"
#include "economy/items/catalog.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/inspect.h"
#include "game/running_game.h"
#include "production/crews/bottlenecks.h"
#include "production/crews/chain.h"
#include "production/crews/work_areas.h"
#include "production/hangar/hangar_manager.h"
#include "production/leaders/leader_manager.h"
#include "production/mission/hangar_modifiers_manager.h"
#include "production/mission/mission.h"
#include "production/mission/mission_events.h"
#include "production/rocket/payload.h"
#include "screens/upgrade/upgrade_ui.h"
#include "temporary_folder.h"
#include "ui/hud/persistent_ui.h"

#include <doctest/doctest.h>
#include <fmt/format.h>

#include <cmath>

using economy::CurrencyEarnSource;
using foundation::Number;

namespace {

// A hangar of the real game, with its header.
struct Play {
    explicit Play(const std::filesystem::path& folder,
                  engine::DateTime start = engine::DateTime(2026, 1, 5, 12, 0, 0))
        : game(folder)
    {
        game.World().Time().Simulate(start);
        game.Load();
        core::Get<production::MissionEvents>().OnEarnings.Always(
            [this](const Number& amount, CurrencyEarnSource source, const auto&...) {
                const bool isWork = source == CurrencyEarnSource::Engineer ||
                                    source == CurrencyEarnSource::CoinGenerationBoost;
                earned += isWork ? amount : Number::Zero;
            });
    }
    static production::Mission& Mission() { return core::Get<production::Mission>(); }
    static boosts::IncomeBoostManager& Boosts() { return core::Get<boosts::IncomeBoostManager>(); }

    // With a deliverer and an elevator that bring so many times as much as the floors work off.
    void Build(double delivered, double lifted)
    {
        game.Command("option SkipMissions 5");
        game.Command("option OpenAllFloors");
        game.Command("option Coins 1e60");
        for (const auto& floor : Mission().engineers) {
            floor->UpgradeFloor(40 - floor->Level());
        }
        Raise(*Mission().deliverer, delivered);
        Raise(*Mission().elevator, lifted);
    }
    static void Raise(production::BaseWorkArea& area, double share)
    {
        const auto rate = [](core::Workstation station) {
            return production::RatesOfLinks(*Mission().info, *Mission().balance,
                                            Mission().globalModifiers->Modifiers(),
                                            {})[static_cast<std::size_t>(station)];
        };
        while (rate(area.Workstation()) < rate(core::Workstation::Platform) * share) {
            area.UpgradeFloor(1);
        }
    }
    void Lead(const char* id)
    {
        game.Command(std::string("option AddItem ") + id + " 500");
        auto& leaders = core::Get<production::SuperWorkerManager>();
        core::Get<economy::Player>().hardCurrencyWallet.EarnSilent(100000, CurrencyEarnSource::Hack);
        for (int level = 0; level < 5; ++level) {
            REQUIRE(leaders.GetSuperWorker(id)->Upgrade());
        }
        leaders.ChangeHangar(id, Mission().info->HangarId());
    }

    // What the header shows, second by second, beside what the crews bring in.
    struct Result {
        double promised = 0;
        double earned = 0;
    };
    Result Work(int seconds)
    {
        Result result;
        earned = Number::Zero;
        for (int second = 0; second < seconds; ++second) {
            const Number shown = boosts::GetIncomePerSecond(*Mission().info);
            CHECK(engine::ui::TextOn(engine::ui::FindActive("Header/Income")) ==
                  shown.ToNiceString(false, "0.00") + "/s");
            result.promised += shown.ToDouble();
            game.Command("advance 1");
        }
        result.earned = earned.ToDouble();
        return result;
    }
    void Launch()
    {
        production::ObjectiveManager& objectives = *Mission().objectives;
        game.Command("option SkipCurrentObjective");
        game.Command("option SkipCurrentObjective");
        REQUIRE(objectives.IsIn(core::ObjectiveStateEnum::RocketLaunchObjectiveState));
        objectives.CompleteLaunch();
    }
    void GoOnToNextMission()
    {
        while (!engine::ui::FindAll("EndGame/NextMission").empty()) {
            const bool isOpening = !engine::ui::FindAll("LootBoxOpening/TouchArea").empty();
            game.Command(isOpening ? "tap LootBoxOpening/TouchArea" : "tap EndGame/NextMission");
            game.Command("advance 1");
        }
    }

    RunningGame game;
    Number earned;
};

const economy::IncomeBoost Battery{.id = "battery", .duration = 36000, .multiplier = 2};

// What is left of the dog's boost, the battery's and the leader's.
std::vector<double> SecondsLeft()
{
    std::vector<double> left;
    for (const auto& boost : Play::Boosts().ActiveIncomeBoosts()) {
        left.push_back(boosts::TimeLeft(*boost).TotalSeconds());
    }
    const auto& skill = Play::Mission().info->SuperWorker().BoostManager();
    left.push_back((skill.BoostEndTime() - engine::UtcNow()).TotalSeconds());
    return left;
}

void CheckSame(const std::vector<double>& left, const std::vector<double>& before)
{
    REQUIRE(left.size() == before.size());
    for (std::size_t i = 0; i < left.size(); ++i) {
        CHECK(std::abs(left[i] - before[i]) < 1.01); // a second may have passed since the launch was over
    }
}

} // namespace

TEST_CASE("What the header shows comes in, whoever holds the hangar back and whatever helps it")
{
    struct Case {
        const char* what;
        double delivered = 2;
        double lifted = 2;
        const char* leader = nullptr;
        int research = 0;
        bool hasSkill = false;
        std::vector<const char*> boosts = {};
    };
    const std::vector<const char*> all{"battery", "for ever", "wheel", "dog"};
    const std::vector<Case> cases = {
        {.what = "plain"},
        {.what = "weak delivery", .delivered = 0.5, .boosts = {"battery"}},
        {.what = "weak elevator", .lifted = 0.4, .boosts = {"for ever"}},
        {.what = "leader", .leader = "super_worker_01", .hasSkill = true},
        {.what = "research", .delivered = 0.7, .research = 5, .boosts = {"wheel"}},
        {.what = "all together",
         .leader = "super_worker_02",
         .research = 10,
         .hasSkill = true,
         .boosts = all},
        {.what = "all of it and a weak elevator",
         .lifted = 0.6,
         .leader = "super_worker_03",
         .research = 10,
         .hasSkill = true,
         .boosts = all},
    };
    for (const Case& each : cases) {
        CAPTURE(each.what);
        const SaveFolder folder;
        Play play(folder.path);
        play.Build(each.delivered, each.lifted);
        if (each.leader) {
            play.Lead(each.leader);
        }
        play.game.Command("option BuyEveryResearch " + std::to_string(each.research));
        play.game.Command("advance 120");
        for (const std::string_view boost : each.boosts) {
            if (boost == "battery") {
                Play::Boosts().ActivateGlobalBoost(Battery);
            } else if (boost == "for ever") {
                Play::Boosts().ActivateGlobalBoost({.id = std::string(economy::ItemIds::PermanentBoost),
                                                    .duration = economy::IncomeBoost::PermanentDuration,
                                                    .multiplier = 2});
            } else if (boost == "wheel") {
                boosts::Pay(boosts::BoostPrize{8, 240});
            } else {
                core::Get<boosts::InstantBoostManager>().ApplyBoost();
            }
        }
        if (each.hasSkill) {
            play.game.Command("option Boost");
        }
        const auto result = play.Work(600);
        CHECK(result.earned == doctest::Approx(result.promised).epsilon(0.05));
    }
}

TEST_CASE("After an upgrade the header's income never falls, whatever had piled up before it")
{
    const SaveFolder folder;
    Play play(folder.path);
    play.Build(0.7, 0.4);
    const auto shown = [] { return boosts::GetIncomePerSecond(*Play::Mission().info); };
    play.game.Command("advance 180");
    const Number before = shown();
    play.Raise(*Play::Mission().elevator, 2);
    const Number after = shown();
    CHECK(after > before);
    for (int second = 0; second < 600; ++second) {
        play.game.Command("advance 1");
        REQUIRE(shown() == after);
    }
}

TEST_CASE("The header counts goods that have piled up, and not the people whom an incident holds up")
{
    const SaveFolder folder;
    Play play(folder.path);
    play.Build(4, 0.1);
    const auto lasting = [] { return boosts::GetProductionPerSecond(*Play::Mission().info).ToDouble(); };
    const auto shown = [] { return engine::ui::TextOn(engine::ui::FindActive("Header/Income")); };

    play.game.Command("advance 1800");
    play.Raise(*Play::Mission().elevator, 20);
    Play::Mission().deliverer->UpgradeFloor(-20);
    play.game.Command("advance 10");
    const auto pile = play.Work(300);
    CHECK(pile.promised > lasting() * 300 * 1.5);
    CHECK(pile.earned == doctest::Approx(pile.promised).epsilon(0.05));

    play.game.Command("advance 20000"); // until it is worked off
    const std::string usual = shown();
    auto& incidents = core::Get<boosts::IncidentManager>();
    for (const auto kind :
         {boosts::IncidentKind::Gravity, boosts::IncidentKind::Party, boosts::IncidentKind::BrokenElevator}) {
        CAPTURE(static_cast<int>(kind));
        const double before = lasting();
        REQUIRE(incidents.BreakOut(*Play::Mission().info, kind));
        for (int minute = 0; minute < 2; ++minute) {
            play.game.Command("advance 1");
            const double promised = boosts::GetIncomePerSecond(*Play::Mission().info).ToDouble() * 60;
            play.earned = Number::Zero;
            play.game.Command("advance 60");
            // What the elevator has on board as it breaks down still arrives, or doesn't.
            CHECK(std::abs(play.earned.ToDouble() - promised) < before * 60 * 0.15);
        }
        CHECK(lasting() == before); // the time away is paid in full
        CHECK((kind == boosts::IncidentKind::BrokenElevator) ==
              Play::Mission().bottlenecks->IsBottlenecking(core::Workstation::Elevator));
        while (incidents.Find(Play::Mission().info->HangarId())) {
            incidents.Help(Play::Mission().info->HangarId());
        }
        play.game.Command("advance 200");
        CHECK(shown() == usual);
    }
}

TEST_CASE(
    "The panel of whoever holds the hangar back says what the header says, also once a battery is empty")
{
    const SaveFolder folder;
    Play play(folder.path);
    play.Build(0.5, 2);
    Play::Boosts().ActivateGlobalBoost({.id = "battery", .duration = 30, .multiplier = 3});
    play.game.Command("advance 1");
    play.game.Command("tap Unlocked");
    core::Get<ui::PersistentUI>().Find<ui::UpgradeUI>()->Setup(*Play::Mission().deliverer);
    const auto read = [](const char* path) { return engine::ui::TextOn(engine::ui::FindActive(path)); };
    const std::string boosted = read("Header/Income");
    CHECK(read("UpgradePanel/Production/Value") == boosted);
    play.game.Command("advance 40");
    CHECK(read("Header/Income") != boosted);
    CHECK(read("UpgradePanel/Production/Value") == read("Header/Income"));
}

TEST_CASE("A launch takes no second of a boost, and nobody can stop its clock for ever")
{
    const SaveFolder folder;
    auto play = std::make_unique<Play>(folder.path);
    play->Build(0.8, 2);
    play->Lead("super_worker_01");
    play->game.Command("advance 60");
    core::Get<boosts::InstantBoostManager>().ApplyBoost();
    Play::Boosts().ActivateGlobalBoost(Battery);
    play->game.Command("option Boost");
    const auto first = play->Work(5);
    const std::vector<double> before = SecondsLeft();
    REQUIRE(before.size() == 3);
    play->Launch();

    SUBCASE("seen to its end")
    {
        play->game.Command("advance 100");
        CHECK(boosts::TimeLeft(*Play::Boosts().ActiveIncomeBoosts()[0]).TotalSeconds() ==
              doctest::Approx(before[0]));
        play->GoOnToNextMission();
        CheckSame(SecondsLeft(), before);
        const auto second = play->Work(120);
        CHECK(first.earned + second.earned ==
              doctest::Approx(first.promised + second.promised).epsilon(0.1)); // the dog's seconds are few
        CHECK(Play::Boosts().ActiveIncomeBoosts().size() == 1);
    }
    SUBCASE("with the game killed in flight")
    {
        play->game.Command("advance 20");
        const TemporaryFolder disk;
        const auto copy = [](const std::filesystem::path& from, const std::filesystem::path& to) {
            using enum std::filesystem::copy_options;
            std::filesystem::copy(from, to, recursive | overwrite_existing);
        };
        copy(folder.path, disk.path);
        const engine::DateTime death = engine::UtcNow();
        play.reset();
        core::Persistence::Unload();
        copy(disk.path, folder.path);
        const auto startAfter = [&](double seconds) {
            play = std::make_unique<Play>(folder.path, death.AddSeconds(seconds));
        };
        SUBCASE("started again at once")
        {
            startAfter(30);
            CheckSame(SecondsLeft(), before);
        }
        SUBCASE("started again the next day")
        {
            startAfter(80000);
            CHECK(Play::Boosts().ActiveIncomeBoosts().empty());
        }
    }
    SUBCASE("with the game left at the end of the mission")
    {
        play->game.Command("advance 1000");
        CHECK(Play::Boosts().ActiveIncomeBoosts().size() == 1);
    }
}

TEST_CASE(
    "The first minutes of a mission earn what the header shows, since its crews go on with what the last "
    "ones carried")
{
    const SaveFolder folder;
    Play play(folder.path);
    play.Build(0.9, 0.95);
    Play::Result sum;
    for (const int seconds : {150, 160, 170, 180, 190, 200, 210, 220}) { // in whatever moment the crews are
        play.game.Command(fmt::format("advance {}", seconds));
        play.Launch();
        play.game.Command("advance 100");
        play.GoOnToNextMission();
        const auto minute = play.Work(60);
        sum.earned += minute.earned;
        sum.promised += minute.promised;
    }
    CHECK(sum.earned == doctest::Approx(sum.promised).epsilon(0.05));
}

TEST_CASE("While a rocket flies, it rains no coins either")
{
    const SaveFolder folder;
    Play play(folder.path);
    play.Build(2, 2);
    play.Lead("super_worker_03");
    play.game.Command("option Boost");
    play.game.Command("advance 6");
    play.Launch();
    play.earned = Number::Zero;
    play.game.Command("advance 100");
    CHECK(play.earned == Number::Zero);
}
