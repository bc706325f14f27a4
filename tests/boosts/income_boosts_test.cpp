#include "boosts/income_boost_manager.h"
#include "economy/items/item_ids.h"
#include "engine/scene/world.h"
#include "foundation/routine/coroutine_runner.h"

#include <doctest/doctest.h>

using namespace boosts;
using engine::DateTime;
using engine::TimeSpan;

namespace {

const DateTime Start(2030, 5, 1, engine::DateTimeKind::Utc);

struct Boosted {
    Boosted() { world.Time().Simulate(Start); }

    std::unique_ptr<IncomeBoostManager> Manager()
    {
        auto made = std::make_unique<IncomeBoostManager>(model, runner, [this] { return adShowing; });
        made->OnBoostActivated.Always([this] { trace += "+ "; });
        made->OnBoostExpired.Always([this] { trace += "- "; });
        made->OnSpecificBoostActivated.Always([this](const std::string& id) { trace += "+" + id + ' '; });
        made->OnSpecificBoostExpired.Always([this](const std::string& id) { trace += "-" + id + ' '; });
        return made;
    }
    std::string TakeTrace() { return std::exchange(trace, {}); }

    engine::World world;
    foundation::CoroutineRunner& runner = engine::Object::Create("Game").Add<foundation::CoroutineRunner>();
    core::GameSessionModel model;
    bool adShowing = false;
    std::string trace;
};

IncomeBoost Battery(std::string id, float multiplier, float duration)
{
    return {.id = std::move(id), .duration = duration, .multiplier = multiplier};
}

} // namespace

TEST_CASE("Time away is worth what the boosts that ran in it say")
{
    struct Boost {
        double begins; // hours after the player left
        double lasts;
        float multiplier;
    };
    struct Case {
        const char* what;
        std::vector<Boost> boosts;
        double hours; // of plain income, for two hours away
    };
    const std::vector<Case> cases = {
        {"none", {}, 2},
        {"one all along, begun before", {{-1, 8, 2}}, 4},
        {"one that ended halfway", {{-1, 2, 2}}, 3},
        {"one that was over before", {{-3, 2, 5}}, 2},
        {"a gap between two pays the plain rate", {{0, 0.5, 2}, {1, 0.5, 4}}, 1 + 0.5 + 2 + 0.5},
        {"two add up where they meet", {{-1, 2, 2}, {-0.5, 10, 3}}, 5 + 3},
        {"two of the same moment", {{-1, 9, 2}, {-1, 9, 3}}, 10},
        {"a weaker one than none", {{0, 2, 0.5}}, 1},
    };
    for (const Case& each : cases) {
        CAPTURE(each.what);
        core::RecordList<IncomeBoostActivation> boosts;
        for (const Boost& boost : each.boosts) {
            boosts.push_back(std::make_shared<IncomeBoostActivation>(
                IncomeBoostActivation{.startDate = Start.AddHours(boost.begins),
                                      .multiplier = boost.multiplier,
                                      .duration = boost.lasts * 3600}));
        }
        CHECK(IncomeBoostCalculator::GetBoostedSeconds(Start, Start.AddHours(2), boosts) ==
              doctest::Approx(each.hours * 3600));
    }
    CHECK(IncomeBoostCalculator::GetBoostedSeconds(Start, Start.AddHours(-1), {}) == 0);
}

TEST_CASE("Boosts add up, tell of themselves in order, and end when their time is over")
{
    Boosted game;
    const auto manager = game.Manager();
    CHECK(manager->TotalMultiplier() == 1);
    CHECK(manager->GetMinimumDurationLeft() == TimeSpan::Zero);

    manager->ActivateGlobalBoost(Battery("a", 2, 60));
    manager->ActivateGlobalBoost(Battery(std::string(economy::ItemIds::SpaceDogBoost), 25, 60));
    manager->ActivateGlobalBoost(
        Battery(std::string(economy::ItemIds::PermanentBoost), 3, IncomeBoost::PermanentDuration));
    CHECK(game.TakeTrace() == "+a + +InstantBoost + +boost_income_permanent + ");
    CHECK(manager->TotalMultiplier() == 30);
    CHECK(manager->SpaceDogMultiplier() == 25);
    CHECK(manager->RouletteMultiplier() == 0);
    CHECK(manager->GetMinimumDurationLeft() == TimeSpan::FromSeconds(60));

    manager->IncreaseBoostDuration(*manager->ActiveIncomeBoosts()[1], 30);
    CHECK(game.TakeTrace() == "");
    game.world.Step(61);
    game.world.Step(1);
    CHECK(game.TakeTrace() == "- -a ");

    // Nobody loses time of a boost to an ad.
    game.adShowing = true;
    game.world.Step(100);
    game.world.Step(1);
    CHECK(manager->TotalMultiplier() == 28);
    game.adShowing = false;
    game.world.Step(1);
    CHECK(game.TakeTrace() == "- -InstantBoost ");

    manager->ClearAllBoosts();
    CHECK(manager->HasPermanentProductionBoost());
    CHECK_FALSE(manager->HasTimedBoost());
    CHECK(manager->TotalMultiplier() == 3);
    manager->ClearBoost(*manager->ActiveIncomeBoosts()[0]);
    CHECK(manager->TotalMultiplier() == 1);
}

TEST_CASE("A boost that ended while the game was closed is gone, and still counts for the time away")
{
    Boosted game;
    game.Manager()->ActivateGlobalBoost(Battery("a", 2, 3600));
    game.runner.StopAllCoroutines();
    game.world.Time().Skip(7200);

    for (int run = 0; run < 2; ++run) { // also when the game closes again before anybody was paid
        const auto manager = game.Manager();
        CHECK(manager->ActiveIncomeBoosts().empty());
        CHECK(manager->TotalMultiplier() == 1);
        CHECK(manager->GetBoostedSeconds(Start, Start.AddHours(2)) == doctest::Approx(3 * 3600));
        manager->ForgetEnded(Start.AddHours(run));
        game.runner.StopAllCoroutines();
    }
    CHECK(game.model.activeIncomeBoosts.empty());
}

TEST_CASE("A boost that was cleared counts for no time away")
{
    Boosted game;
    const auto manager = game.Manager();
    const auto hoursWorth = [&] {
        return manager->GetBoostedSeconds(game.world.Time().UtcNow(),
                                          game.world.Time().UtcNow().AddHours(1)) /
               3600;
    };
    manager->ActivateGlobalBoost(Battery("a", 2, 7200));
    manager->ActivateGlobalBoost(Battery("b", 3, 7200));
    CHECK(hoursWorth() == doctest::Approx(5));
    manager->ClearBoost(*manager->ActiveIncomeBoosts()[0]);
    CHECK(hoursWorth() == doctest::Approx(3));
    manager->ClearAllBoosts();
    CHECK(hoursWorth() == doctest::Approx(1));
}

TEST_CASE("While a boost rests it works for nobody, and loses nothing")
{
    Boosted game;
    const auto manager = game.Manager();
    manager->ActivateGlobalBoost(Battery("a", 2, 3600));
    game.world.Time().Skip(600);
    manager->Rest();
    manager->Rest();
    game.world.Time().Skip(300);
    game.world.Step(1);
    CHECK(manager->GetMinimumDurationLeft() == TimeSpan::FromSeconds(3000));
    manager->GoOn();
    game.world.Time().Skip(7200);
    game.world.Step(1);
    CHECK(manager->TotalMultiplier() == 1);
    CHECK(manager->GetBoostedSeconds(Start, Start.AddHours(2)) == doctest::Approx(3 * 3600));
}

TEST_CASE("A boost never lasts longer than it should, whatever becomes of the clock")
{
    Boosted game;
    game.world.Time().Simulate(Start.AddDays(300));
    const auto manager = game.Manager();
    manager->ActivateGlobalBoost(Battery("a", 2, 3600));
    game.world.Time().Simulate(Start);
    game.world.Step(1);
    CHECK(manager->GetMinimumDurationLeft() <= TimeSpan::FromSeconds(3600));
}

TEST_CASE("A clock that is years back for a while neither fills a boost up nor takes it")
{
    for (const bool restarts : {false, true}) {
        CAPTURE(restarts);
        Boosted game;
        auto manager = game.Manager();
        manager->ActivateGlobalBoost(Battery("battery", 5, 3600));
        game.world.Step(600);
        for (const DateTime& clock : {Start.AddDays(-4000), Start.AddHours(-1), Start.AddSeconds(600)}) {
            game.world.Time().Simulate(clock);
            if (restarts) {
                game.runner.StopAllCoroutines();
                manager = game.Manager();
            }
            game.world.Step(1);
            CHECK(manager->GetMinimumDurationLeft().TotalSeconds() == doctest::Approx(3000).epsilon(0.01));
        }
    }
}

TEST_CASE("What has ended doesn't begin again when the clock is set back")
{
    Boosted game;
    const auto manager = game.Manager();
    manager->ActivateGlobalBoost(Battery("short", 5, 60));
    manager->ActivateGlobalBoost(Battery("long", 2, 3600));
    game.world.Step(61);
    game.world.Step(1);
    manager->Rest(); // and the game is killed in flight
    game.runner.StopAllCoroutines();
    game.world.Time().Simulate(Start);

    const auto next = game.Manager();
    game.world.Step(1);
    CHECK(next->TotalMultiplier() == 2);
    CHECK(next->GetMinimumDurationLeft() <= TimeSpan::FromSeconds(3600 - 60));
}

TEST_CASE("A listener may clear the other boosts while they run out")
{
    Boosted game;
    const auto manager = game.Manager();
    manager->ActivateGlobalBoost(Battery("a", 2, 5));
    manager->ActivateGlobalBoost(Battery("b", 2, 5));
    manager->OnSpecificBoostExpired.Always([&](const std::string& id) {
        if (id == "a") {
            manager->ClearAllBoosts();
            manager->ActivateGlobalBoost(Battery("c", 7, 5));
        }
    });
    game.world.Step(6);
    game.world.Step(1);
    CHECK(manager->TotalMultiplier() == 7);
}
