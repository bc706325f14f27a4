/*
 * Checks that PlayStatistics keeps the highest value ever seen in the model while it adds up
 * levels.
 */
#include "services/play_statistics.h"

#include <doctest/doctest.h>

using core::Workstation;

TEST_CASE("records only rise, and every level counts")
{
    core::AnalyticsModel model;
    services::PlayStatistics statistics(model);
    statistics.UpgradeWorkArea(Workstation::Elevator, 50, 49);
    statistics.UpgradeWorkArea(Workstation::Elevator, 40, 10);
    statistics.UpgradeWorkArea(Workstation::Deliverer, 3, 1);
    CHECK(model.maximumElevatorLevel == 50);
    CHECK(model.maximumDelivererLevel == 3);
    CHECK(model.maximumPlatformLevel == 0);
    // The last argument of each call counts: 49 + 10 + 1 = 60, even for the upgrade to 40 that
    // broke no record.
    CHECK(model.workstationLevelSum == 60);
    statistics.LaunchRocket(9);
    statistics.LaunchRocket(6);
    CHECK(model.maximumRocketSizeLaunched == 9);
}
