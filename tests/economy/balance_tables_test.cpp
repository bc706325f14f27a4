// What the shipped balance tables must keep to; breaking one of these stops the guided start or the game.

#include "economy/balance/balance_database_factory.h"
#include "economy/balance/balance_of.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <set>

using namespace economy;
using core::HangarId;
using foundation::Number;

namespace {

const BalanceDatabase& Ordinary()
{
    return BalanceOf(HangarId::FirstHangar, TutorialRockets);
}
const BalanceDatabase& Tutorial()
{
    return BalanceOf(HangarId::FirstHangar, 0);
}

} // namespace

TEST_CASE("every cell of the tables can be read")
{
    // One that can't counts as zero in play, which may be a free upgrade, and is an error in the log.
    CHECK_NOTHROW(BalanceDatabaseFactory::DefaultBalance());
    CHECK_NOTHROW(BalanceDatabaseFactory::TutorialBalance());
    CHECK_NOTHROW(BalanceDatabaseFactory::LeaderBalance());
}

TEST_CASE("every hangar has all its tables")
{
    const auto& hangars = Ordinary().GetAllHangarsBalance();
    CHECK(hangars.size() == 15);
    std::set<core::ArtifactResource> resources;
    int region = 0;
    int rockets = -1;
    for (const HangarBalance& hangar : hangars) {
        CAPTURE(hangar.hangarId.ToString());
        resources.insert(hangar.generatedResource);
        CHECK(hangar.rocketsToUnlock > rockets);
        CHECK((hangar.regionId == region || hangar.regionId == region + 1));
        region = hangar.regionId;
        rockets = hangar.rocketsToUnlock;
        for (const auto station :
             {core::Workstation::Platform, core::Workstation::Elevator, core::Workstation::Deliverer}) {
            const WorkAreaBalance& last = Ordinary().GetWorkAreaBalance(hangar.hangarId, station, 14, 1000);
            CHECK(last.upgradeCost > Number::Zero);
            CHECK(last.loadCapacity > Number::Zero);
        }
        Number goal;
        for (int mission = 0; mission < 20; ++mission) {
            const GameBalance& row = Ordinary().GetGameBalance(hangar.hangarId, mission);
            CHECK(row.GetScienceGoal({}, {}) > goal);
            CHECK(row.resourceRewardAmount > 0);
            goal = row.GetScienceGoal({}, {});
        }
        // The map asks the tutorial's tables for prices before the second launch.
        CHECK(Tutorial().GetHangarBalance(hangar.hangarId) != nullptr);
    }
    CHECK(resources.size() == core::ArtifactResourceCount);
}

TEST_CASE("who saves for the next place has rockets to build, and late money builds few in old ones")
{
    const auto& hangars = Ordinary().GetAllHangarsBalance();
    for (std::size_t i = 0; i + 1 < hangars.size(); ++i) {
        CAPTURE(hangars[i].hangarId.ToString());
        const auto goal = [&](int mission) {
            return Ordinary().GetGameBalance(hangars[i].hangarId, mission).GetScienceGoal({}, {});
        };
        const int needed = hangars[i + 1].rocketsToUnlock - hangars[i].rocketsToUnlock;
        CHECK(hangars[i + 1].unlockCost <= goal(needed)); // by then he has earned it
        CHECK(goal(needed + 2) < goal(needed + 1) * 12);
        // The next place brings some 1e13 times the income. In the end crews can't get better, and go on all
        // the same.
        CHECK(goal(needed + 6) > goal(needed + 2) * 1e13);
        const auto cash = [&](int mission) {
            return Ordinary().GetGameBalance(hangars[i].hangarId, mission).payloadCostFactor;
        };
        CHECK(cash(needed + 2) > 0);
        CHECK(cash(needed + 3) == 0); // nobody buys a payload that can't fly
        CHECK(goal(needed + 60) < goal(needed + 30) * 10);
    }
}

TEST_CASE("the first steps of a new player work out")
{
    const BalanceDatabase& tutorial = Tutorial();
    const auto first = HangarId::FirstHangar;
    // The second hangar needs the default tables, and the guided start waits at it from the third rocket on.
    const int rockets = Ordinary().GetHangarBalance(HangarId::SecondHangar)->rocketsToUnlock;
    CHECK((rockets == 2 || rockets == 3));
    // Two work cycles pay for the first level of a platform.
    CHECK(tutorial.GetEngineerBalance(first, 0, 0).loadCapacity * 2 >=
          tutorial.GetEngineerBalance(first, 0, 0).upgradeCost);
    // Around the second launch work areas and goals come from different sets.
    for (const int level : {0, 1, 30, 200}) {
        for (const auto station :
             {core::Workstation::Platform, core::Workstation::Elevator, core::Workstation::Deliverer}) {
            const auto& early = tutorial.GetWorkAreaBalance(first, station, 2, level);
            const auto& late = Ordinary().GetWorkAreaBalance(first, station, 2, level);
            CHECK(early.upgradeCost == late.upgradeCost);
            // A newcomer's crews may take smaller loads, and go the more often.
            CHECK(early.GetTechPerSecond(1).ToDouble() ==
                  doctest::Approx(late.GetTechPerSecond(1).ToDouble()));
        }
    }
    CHECK(tutorial.GetGameBalance(first, 3).GetScienceGoal({}, {}) ==
          Ordinary().GetGameBalance(first, 3).GetScienceGoal({}, {}));
    const SuperWorkerBalance* leader = Leaders().GetBalance("super_worker_01", 0);
    REQUIRE(leader != nullptr);
    CHECK(leader->unlockAt == first);
    CHECK(leader->currencyUpgradeCost == 0);
}

TEST_CASE("crews grow where the player is told so")
{
    for (const auto station : {core::Workstation::Platform, core::Workstation::Deliverer}) {
        const WorkAreaKind& kind = Ordinary().GetWorkAreaKind(station);
        CHECK(kind.boosts.back() == kind.maxLevel);
        for (const int level : kind.workerCountIncreaseLevels) {
            CHECK((level == 0 || std::ranges::count(kind.boosts, level) == 1));
        }
    }
}

TEST_CASE("every leader has a full crew, all his skills and only skills with a text")
{
    const BalanceDatabase& balance = Ordinary();
    for (const SuperWorkerConfig& leader : Leaders().Configs()) {
        CAPTURE(leader.id);
        const SuperWorkerTeam& team = Leaders().GetTeam(leader.teamId);
        CHECK(std::ssize(team.Engineers()) >=
              balance.GetWorkAreaKind(core::Workstation::Platform).maxWorkers);
        CHECK(std::ssize(team.Deliverers()) >=
              balance.GetWorkAreaKind(core::Workstation::Deliverer).maxWorkers);
        CHECK(std::ssize(team.Elevators()) >= 1);
        CHECK(balance.GetHangarBalance(HangarId(leader.region)) != nullptr);
        if (leader.id == "super_worker_00") {
            CHECK(leader.MaxLevel() == 0);
            continue;
        }
        CHECK(leader.MaxLevel() >= 10);
        CHECK(leader.passives.size() == 3);
        for (const PassiveAbilityInfo& passive : leader.passives) {
            for (const float bonus : passive.upgradeBonuses) {
                CHECK((bonus >= 0 && bonus < 1));
            }
        }
        CHECK(std::ranges::count(leader.actives, leader.mainActiveSkill, &ActiveAbilityInfo::id) == 1);
        for (const ActiveAbilityInfo& skill : leader.actives) {
            CHECK(skill.upgradeBonuses.size() == skill.upgradeCosts.size());
            CHECK((skill.id == WorkerBoostEffect::SoftCurrencyGeneration ||
                   skill.id == WorkerBoostEffect::MultiplyOutput ||
                   skill.id == WorkerBoostEffect::MixedSpeeds || skill.id == WorkerBoostEffect::SuperDrops));
            CHECK(skill.upgradeBonuses[0] == (skill.id == WorkerBoostEffect::MixedSpeeds ? 1 : 0));
        }
    }
}
