#include "economy/balance/balance_database.h"
#include "economy/balance/balance_of.h"
#include "economy/game_context.h"

#include <doctest/doctest.h>

#include <cmath>

using namespace economy;
using core::HangarId;
using foundation::Number;

namespace {

// One hangar, two bands.
BalanceTables SmallTables()
{
    const WorkAreaBand first{
        .level = 0, .loadTime = 1, .tripTime = 4, .costMultiplier = 1.1, .capacityMultiplier = 1};
    const WorkAreaBand second{.level = 10,
                              .loadTime = 1,
                              .tripTime = 1,
                              .workerCount = 2,
                              .costMultiplier = 1.2,
                              .capacityMultiplier = 1,
                              .bonusCapacityMultiplier = 2};
    const BalanceTables::WorkArea area{1000, {25, 50, 1000}, {first, second}, {{"P0H0", 100, 50, 5, 3}}};
    BalanceTables tables;
    tables.name = "Small";
    tables.engineers = tables.deliverers = tables.elevators = area;
    tables.hangars.push_back({.hangarId = "P0H0", .baseResourcesGoal = 1000});
    tables.missions[HangarId::FirstHangar] = {{0, 1, 0.5}, {1, 2, 0.5}, {2, 3, 0.4}};
    return tables;
}

bool IsNear(const Number& a, double b)
{
    return std::abs(a.ToDouble() / b - 1) < 1e-9;
}

} // namespace

TEST_CASE("work areas grow by band, and by floor")
{
    const BalanceDatabase balance(SmallTables());
    const auto hangar = HangarId::FirstHangar;

    CHECK(IsNear(balance.GetEngineerBalance(hangar, 0, 12).upgradeCost,
                 100 * std::pow(1.1, 9) * std::pow(1.2, 3)));
    CHECK(IsNear(balance.GetEngineerBalance(hangar, 3, 0).upgradeCost, 12500));
    CHECK(IsNear(balance.GetEngineerBalance(hangar, 0, 9).loadCapacity, 50));
    CHECK(IsNear(balance.GetEngineerBalance(hangar, 0, 10).loadCapacity, 100));
    CHECK(IsNear(balance.GetEngineerBalance(hangar, 0, 11).unlockCost, 20));
    CHECK(IsNear(balance.GetElevatorBalance(hangar, 11).unlockCost, 0.5));

    const WorkAreaKind& kind = balance.GetWorkAreaKind(core::Workstation::Platform);
    CHECK(kind.maxWorkers == 2);
    CHECK(kind.workerCountIncreaseLevels == std::vector{0, 10});

    struct {
        int level, next, previous;
    } const boosts[] = {{0, 25, 0}, {24, 25, 0}, {25, 50, 25}, {1000, 0, 1000}};
    for (const auto& expected : boosts) {
        const WorkAreaBalance& row = balance.GetEngineerBalance(hangar, 0, expected.level);
        CHECK(row.nextBoostLevel == expected.next);
        CHECK(row.previousBoostLevel == expected.previous);
    }
}

TEST_CASE("production is goods by time, with every bonus")
{
    const BalanceDatabase balance(SmallTables());
    const WorkAreaBalance& row = balance.GetEngineerBalance(HangarId::FirstHangar, 0, 0);
    CHECK(IsNear(row.GetTechPerSecond(2), 20));

    const HangarModifiers research{.platformProduction = 3, .elevatorProduction = 7, .overallProduction = 2};
    const HangarModifiers everywhere{.platformProduction = 2, .overallProduction = 1.5f};
    const auto factors = [&](core::Workstation station) {
        return FactorsOf(station, research, everywhere, {.production = 4});
    };
    CHECK(IsNear(row.GetTechPerSecond(2, factors(core::Workstation::Platform)), 20 * 72));
    // What the elevator brings, the floors make more of.
    CHECK(factors(core::Workstation::Elevator).production == 84);
    CHECK(factors(core::Workstation::Elevator).income == 84 * 72);
    CHECK(IsNear(row.GetTechPerSecond(1, {.tripTime = 0.25, .income = 2}), 50));
}

TEST_CASE("questions outside the tables")
{
    const BalanceDatabase balance(SmallTables());
    const auto hangar = HangarId::FirstHangar;
    CHECK(balance.GetEngineerBalance(hangar, 3, 5000).workerLevel == 1000);
    CHECK(balance.GetEngineerBalance(hangar, 3, -1).workerLevel == 0);
    CHECK_THROWS_AS(balance.GetEngineerBalance(hangar, 15, 1), BalanceDatabaseException);
    CHECK_THROWS_WITH_AS(
        balance.GetEngineerBalance({9, 9}, 3, 5),
        "GetEngineerBalance not found P9H9, floor=3, level=5. BalanceName=Small, RocketsLaunched=0",
        BalanceDatabaseException);
    CHECK_THROWS_AS(balance.GetGameBalance({9, 9}, 0), BalanceDatabaseException);
    CHECK(balance.TryGetGameBalance({9, 9}, 0) == nullptr);
    CHECK(balance.GetNextHangar(hangar) == nullptr);

    BalanceTables stopped = SmallTables();
    stopped.elevators.bands[1].loadTime = stopped.elevators.bands[1].tripTime = 0;
    CHECK_THROWS_AS(BalanceDatabase{stopped}, std::invalid_argument);
    BalanceTables late = SmallTables();
    late.elevators.bands[0].level = 1;
    CHECK_THROWS_AS(BalanceDatabase{late}, std::invalid_argument);
}

TEST_CASE("each mission grows from the one before, and the last row goes on for ever")
{
    const BalanceDatabase balance(SmallTables());
    const double goals[] = {1000, 2000, 6000, 18000, 54000};
    const double prices[] = {500, 1000, 2400, 7200, 21600};
    for (int mission = 4; mission >= 0; --mission) {
        const GameBalance& row = balance.GetGameBalance(HangarId::FirstHangar, mission);
        CHECK(row.mission == mission);
        CHECK(IsNear(row.GetScienceGoal({}, {}), goals[mission]));
        CHECK(IsNear(row.GetUnlockCost({}, {}), prices[mission]));
    }
}

TEST_CASE("leaders by level, and their crews")
{
    SuperWorkerConfig leader;
    leader.id = "a";
    leader.region = "P1H0";
    leader.cardUpgradeCosts = {2, 4, 8};
    leader.durations = {10, 20};
    leader.passives = {{PassiveAbilityId::Production, {0, 0.1f, 0.2f, 0.3f}, {}}};
    const std::vector<WorkerInfo> crew{{7, core::Workstation::Platform, "A"},
                                       {7, core::Workstation::Platform, "B"}};
    const SuperWorkerDatabase leaders({leader}, crew);

    CHECK(leaders.GetBalance("a", 1)->cardUpgradeCost == 4);
    CHECK(leaders.GetBalance("a", 1)->cardsRequiredToMaxLevel == 12);
    CHECK(leaders.GetBalance("a", 3)->cardUpgradeCost == 8);
    CHECK(leaders.GetBalance("a", 3)->cardsRequiredToMaxLevel == 0);
    CHECK(leaders.GetBalance("a", 3)->abilityDuration == 20);
    CHECK(leaders.GetBalance("a", 3)->abilityCooldown == 0);
    CHECK(leaders.GetBalance("a", 4) == nullptr);
    CHECK(leaders.GetBalance("b", 0) == nullptr);

    const SuperWorkerTeam& team = leaders.GetTeam(7);
    CHECK(team.GetRandomWorker(std::vector<std::string>{"A"}, core::Workstation::Platform)->id == "B");
    CHECK(team.GetRandomWorker(std::vector<std::string>{"A", "B"}, core::Workstation::Platform) == nullptr);
    CHECK(team.FindWorker("A", core::Workstation::Deliverer) == nullptr);

    leader.passives[0].upgradeBonuses.pop_back();
    CHECK_THROWS(SuperWorkerDatabase({leader}, {}));
}

TEST_CASE("the tutorial's balance serves until the second launch")
{
    int rockets = 1;
    const auto before = std::exchange(Context().totalRocketsLaunched, [&] { return rockets; });
    const BalanceDatabase& tutorial = BalanceOf(HangarId::FirstHangar);
    CHECK(tutorial.Name() == "TutorialBalanceDatabase");
    CHECK(tutorial.TryGetGameBalance({0, 1}, 0) != nullptr);
    CHECK_THROWS(tutorial.GetElevatorBalance({0, 1}, 0));
    rockets = 2;
    CHECK(BalanceOf(HangarId::FirstHangar).Name() == "DefaultBalanceDatabase");
    CHECK(&BalanceOf(HangarId::FirstHangar, 1) == &tutorial);
    Context().totalRocketsLaunched = before;
}
