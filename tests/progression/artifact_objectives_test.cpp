/*
 * Checks the arithmetic of repeating resource goals, first on a fixed list of three and then
 * through the manager and a real wallet. Progress is the amount held minus the sum of the goals
 * already claimed, so a claim raises a counter and leaves the wallet alone.
 */
#include "economy/game_fixture.h"
#include "progression/artifacts/artifact_objective_manager.h"

#include <doctest/doctest.h>

using namespace progression;
using core::ArtifactResource;

TEST_CASE("The goals of a resource begin anew after the last one, and claiming them spends nothing")
{
    const ArtifactResourceObjective objective{ArtifactResource::Water, 0, {{10, {}}, {20, {}}, {30, {}}}};
    CHECK(objective.GetGoalSum(0) == 0);
    // Five goals are one full round and two more: 10 + 20 + 30 + 10 + 20 = 90.
    CHECK(objective.GetGoalSum(5) == 90);
    CHECK(objective.GetByLevel(3).goalValue == 10);
    // The three claimed goals took 60 of the 75, which leaves 15 towards level 3, where the goal
    // is 10 again.
    CHECK(objective.GetCurrentProgress(75, 3) == 15);
    CHECK(objective.GetGoalSum(2'000'000'000) > 0); // a damaged save neither hangs nor overflows

    GameFixture game;
    ArtifactObjectiveManager manager(game.sessionModel.artifactResourceProgressModel);
    CHECK_FALSE(manager.CanUpgradeAny());
    const int goal = manager.CurrentGoal(ArtifactResource::Water).goalValue;
    auto& wallet = game.owner.artifactResourcesWallets.GetWallet(ArtifactResource::Water);
    wallet.Earn(goal + 3, economy::CurrencyEarnSource::RocketLaunch);
    CHECK(manager.CanUpgradeAny());
    manager.UpgradeResource(ArtifactResource::Water);
    CHECK(manager.CurrentProgress(ArtifactResource::Water) == 3);
    CHECK(wallet.Current() == goal + 3);
    // The 3 left over don't reach the next goal, so this call changes nothing and the count stays
    // at 1.
    manager.UpgradeResource(ArtifactResource::Water);
    CHECK(manager.GetProgressByResourceId(ArtifactResource::Water).upgradeCount == 1);
}
