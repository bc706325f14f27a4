#include "production/crews/bottlenecks.h"
#include "production/hangar_stage.h"

#include <doctest/doctest.h>

using namespace production;
using doctest::Approx;
using foundation::Number;

namespace {

struct Upgrades : HangarStage {
    Upgrades() : HangarStage(1)
    {
        Open(1, 1);
        Begin();
        area.OnMilestonesPassed.Always([this](int amount) { reward += amount; });
    }
    double Price(int from, int levels) const
    {
        double sum = 0;
        for (int level = from; level < from + levels; ++level) {
            sum += area.GetBalance(level).upgradeCost.ToDouble();
        }
        return sum;
    }

    EngineerWorkArea& area = *mission.engineers[0];
    int reward = 0;
};

} // namespace

TEST_CASE("The panel offers as many levels as the money buys, at today's price")
{
    Upgrades stage;
    const auto offers = [&](double money, int levels, double price) {
        stage.money.current = Number(money);
        CHECK(stage.area.MaxUpgradeAmount() == levels);
        CHECK(stage.area.GetUpgradeCost(levels).ToDouble() == Approx(price));
    };
    offers(stage.Price(1, 2) + 1, 2, stage.Price(1, 2));
    offers(stage.Price(1, 5) + 1, 5, stage.Price(1, 5));
    offers(stage.Price(1, 1) - 1, 0, 0);

    stage.money.current = Number(stage.Price(1, 3) + 0.5);
    CHECK_FALSE(stage.area.UpgradeFloor(4));
    CHECK(stage.area.UpgradeFloor(3));
    CHECK(stage.area.Level() == 4);
    CHECK(stage.money.current.ToDouble() == Approx(0.5).epsilon(0.1));
    offers(stage.Price(4, 2) + 1, 2, stage.Price(4, 2));

    // A discount that begins meanwhile counts at once.
    struct Discount : ModifierSource {
        Discount() { Change({.overallUpgradeCost = 0.5f}); }
    } discount;
    stage.globalModifiers.Update({&discount});
    offers(stage.Price(4, 2) / 2 + 1, 2, stage.Price(4, 2) / 2);
    stage.globalModifiers.Update({});
}

TEST_CASE("Milestones pay once, however many one purchase passes")
{
    Upgrades stage;
    stage.money.current = Number(1, 30);
    CHECK(stage.area.UpgradeFloor(50));
    const int both =
        stage.area.GetBalance(25).hardCurrencyPerBoost + stage.area.GetBalance(50).hardCurrencyPerBoost;
    CHECK(both > 0);
    CHECK(stage.reward == both);
    CHECK(stage.area.WorkerCount() == stage.area.GetBalance(51).workerCount);

    CHECK(stage.area.UpgradeFloor(100000));
    CHECK(stage.area.IsMaxLevel());
    CHECK(stage.area.MaxUpgradeAmount() == 0);
    CHECK_FALSE(stage.area.UpgradeFloor(1));
    CHECK_FALSE(stage.area.UpgradeFloor(0));
    stage.reward = 0;
    CHECK(stage.area.UpgradeFloor(-1));
    CHECK(stage.reward == 0);
    CHECK(stage.area.UpgradeFloor(0));
}

TEST_CASE("The sign stands on whoever holds the hangar back")
{
    using enum core::Workstation;
    struct Case {
        int floors;
        double delivered; // times what the floors work off
        double lifted;
        core::Workstation weakest;
    };
    for (const Case& each :
         {Case{1, 2, 0.8, Elevator}, Case{3, 2, 0.3, Elevator}, Case{3, 0.7, 0.9, Deliverer},
          Case{1, 0.5, 0.3, Elevator}, Case{3, 1.5, 2, Platform}}) {
        CAPTURE(each.floors);
        CAPTURE(each.delivered);
        CAPTURE(each.lifted);
        HangarStage stage(each.floors);
        stage.Open(each.floors, 40, each.delivered, each.lifted);
        stage.Begin();
        auto& bottlenecks = stage.mission.Owner().Add<Bottlenecks>();
        bottlenecks.Follow(stage.mission);
        stage.Run(30);
        for (const core::Workstation station : {Platform, Elevator, Deliverer}) {
            CHECK(bottlenecks.IsBottlenecking(station) == (station == each.weakest));
        }
        // It goes with the upgrade that helps.
        if (each.weakest == Elevator) {
            stage.money.current = Number(1, 60);
            stage.mission.elevator->UpgradeFloor(200);
            CHECK_FALSE(bottlenecks.IsBottlenecking(Elevator));
        }
    }
}
