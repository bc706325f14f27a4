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

TEST_CASE("Dry floors point at the elevator, and at the deliverer when he is slower still")
{
    using enum core::Workstation;
    HangarStage stage(2);
    stage.Open(2, 100);
    stage.info.Elevator()->level = 1;
    bool delivererIsSlow = false;
    SUBCASE("the elevator alone") {}
    SUBCASE("both")
    {
        delivererIsSlow = true;
        stage.info.Deliverer()->level = 1;
        stage.info.Elevator()->level = 40;
    }
    stage.Begin();
    auto& bottlenecks = stage.mission.Owner().Add<Bottlenecks>();
    bottlenecks.Follow(stage.mission);
    CHECK_FALSE(bottlenecks.IsBottlenecking(Platform));
    stage.Run(200);
    CHECK(bottlenecks.IsBottlenecking(Elevator));
    CHECK(bottlenecks.IsBottlenecking(Deliverer) == delivererIsSlow);
    CHECK_FALSE(bottlenecks.IsBottlenecking(Platform));
    SUBCASE("until the floors have enough again")
    {
        for (const auto& floor : stage.mission.engineers) {
            floor->WorkBenchSource()->IncrementLoad(Number(1, 60));
        }
        stage.Run(30);
        CHECK_FALSE(bottlenecks.IsBottlenecking(Elevator));
        return;
    }

    stage.money.current = Number(1, 60);
    stage.mission.elevator->UpgradeFloor(200);
    CHECK_FALSE(bottlenecks.IsBottlenecking(Elevator));
    CHECK_FALSE(bottlenecks.IsBottlenecking(Deliverer));
    CHECK(bottlenecks.IsBottlenecking(Platform));
}
