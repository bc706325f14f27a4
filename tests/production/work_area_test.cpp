/*
 * Checks how a work area hires, restores and replaces its crew, and when that crew works. The
 * cases set up a HangarStage, call Open for the state of its floors and then Begin, after which
 * the live areas are reached through mission.engineers. What a crew starts from, such as the saved
 * worker ids, has to be in place before Begin. Run lets time pass, and the change in stage.earned
 * shows whether work was done in it.
 */
#include "production/crews/worker.h"
#include "production/hangar_stage.h"

#include <doctest/doctest.h>

using namespace production;
using foundation::Number;

TEST_CASE("A locked area has no crew; unlocking it costs its price and hires one")
{
    HangarStage stage(2);
    stage.Open(1, 1);
    stage.Begin();
    BaseWorkArea& upper = *stage.mission.engineers[1];
    CHECK(upper.WorkerCount() == 0);
    CHECK_FALSE(upper.Unlock());
    // Two prices are put in, so exactly one is left after the purchase. The second Unlock also
    // returns true, but on an open area it must not charge again.
    stage.money.current = upper.UnlockCost() * 2;
    CHECK(upper.Unlock());
    CHECK(upper.Unlock());
    CHECK(stage.money.current == upper.UnlockCost());
    CHECK(upper.WorkerCount() == upper.SlotsCount());
    // The hired crew has to reach the saved floor as well as the live area, or it would be lost on
    // the next load.
    CHECK(stage.info.Floors()[1]->activeWorkers.size() == static_cast<std::size_t>(upper.SlotsCount()));
}

TEST_CASE("Who has no coin at all can hire a crew that costs a part of one")
{
    HangarStage stage(2);
    stage.Open(1, 1);
    stage.Begin();
    stage.money.current = Number::Zero;
    BaseWorkArea& upper = *stage.mission.engineers[1];
    // The balance is zero for both prices, so 1.01 and 0.99 mark the limit: a price below one
    // whole coin counts as affordable.
    upper.OverrideUnlockCost(Number(1.01));
    CHECK_FALSE(upper.Unlock());
    upper.OverrideUnlockCost(Number(0.99));
    CHECK(upper.Unlock());
}

TEST_CASE("The crew comes back as it was saved, whatever the save holds")
{
    HangarStage stage(1);
    stage.Open(1, 60);
    const auto roster = SuperWorker::DefaultWorker()->Team().Roster(core::Workstation::Platform);
    auto& saved = stage.info.Floors()[0]->activeWorkers;
    SUBCASE("a known worker and a stranger")
    {
        saved = {roster.back().id, "nobody"};
    }
    SUBCASE("more than the level allows")
    {
        saved = {roster.back().id, roster[0].id, roster[1].id, "x", "y"};
    }
    stage.Begin();
    const BaseWorkArea& floor = *stage.mission.engineers[0];
    REQUIRE(floor.WorkerCount() == floor.SlotsCount());
    CHECK(floor.Workers()[0]->Info().id == roster.back().id);
    // An unknown id must not cost the area a worker, nor may the gap be filled with a second copy
    // of the first one.
    CHECK(floor.Workers()[1]->Info().id != roster.back().id);

    stage.info.OnSuperWorkerChange();
    CHECK(floor.WorkerCount() == floor.SlotsCount());
    stage.Run(100);
    CHECK(stage.earned > Number::Zero);
}

TEST_CASE("Who takes over finds what the others had in hand")
{
    HangarStage stage(1);
    stage.Open(1, 60);
    stage.Begin();
    stage.Run(100);
    const BaseWorkArea& floor = *stage.mission.engineers[0];
    // The loads are read before the change, since the workers that hold them are replaced by it.
    // Were they zero, the sum below would prove nothing.
    const double carried = (floor.Workers()[0]->CurrentLoad() + floor.Workers()[1]->CurrentLoad()).ToDouble();
    REQUIRE(carried > 0);
    const double lying = floor.WorkBenchSource()->CurrentLoad().ToDouble();
    stage.info.OnSuperWorkerChange();
    CHECK(floor.WorkBenchSource()->CurrentLoad().ToDouble() == doctest::Approx(lying + carried));
}

TEST_CASE("Without automatic work a round ends in rest, and goods wake nobody")
{
    HangarStage stage(1);
    stage.Open(1, 1);
    stage.Begin();
    stage.Run(60);
    BaseWorkArea& floor = *stage.mission.engineers[0];
    floor.autoWork = false;
    stage.Run(30);
    // Taken after Run(30), which gives the round under way time to end and still pay out. From
    // here on the amount must stand still.
    const Number before = stage.earned;
    CHECK_FALSE(floor.Workers()[0]->IsWorking());
    stage.Run(30);
    CHECK(stage.earned == before);

    floor.autoWork = true;
    // The crew is at rest by now, so it is told to start again after the flag is set.
    floor.MakeWorkersWork();
    stage.Run(30);
    CHECK(stage.earned > before);
}

TEST_CASE("A worker who is switched off and on again goes on with his work")
{
    HangarStage stage(1);
    stage.Open(1, 1);
    stage.Begin();
    stage.Run(60);
    engine::Object& worker = stage.mission.engineers[0]->Workers()[0]->Owner();
    worker.SetActive(false);
    stage.Run(20);
    // Read at the end of the inactive time, so that earnings from before the switch can't pass for
    // new work.
    const Number before = stage.earned;
    worker.SetActive(true);
    stage.Run(60);
    CHECK(stage.earned > before);
}
