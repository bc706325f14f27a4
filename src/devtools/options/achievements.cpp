/*
 * Offers options that move the records and counts behind achievements. They go through the same
 * statistics calls that record play, instead of writing the model's fields. Records also report
 * their deed, while the catch, miss and collect options repeat one call as often as asked.
 */
#include "core/by_type.h"
#include "devtools/options/groups.h"
#include "progression/counters/deeds.h"
#include "services/play_statistics.h"

namespace devtools {

namespace {

using core::AnalyticsModel;
using progression::Deed;

services::PlayStatistics& Statistics()
{
    return core::Get<services::PlayStatistics>();
}

/// The highest so far, as if the player had just got there.
Number Highest(int AnalyticsModel::*record, Deed deed, std::function<void(int)> reach)
{
    // The member pointer picks the record to show, so one function serves all of them.
    return {[record] { return static_cast<double>(Statistics().Model().*record); },
            [deed, reach = std::move(reach)](double value) {
                reach(static_cast<int>(value));
                // The statistics are told first, so whoever reacts to the deed finds them up to
                // date.
                core::Get<progression::Deeds>().OnDone(deed, 1);
            },
            0, 1000};
}

Number Level(int AnalyticsModel::*record, Deed deed, core::Workstation station)
{
    // Entering 50 for ElevatorLevel calls UpgradeWorkArea with Elevator and 50, then reports one
    // UpgradeElevator.
    return Highest(record, deed, [station](int level) { Statistics().UpgradeWorkArea(station, level, 1); });
}

Number Often(void (*run)())
{
    return Times([run](int times) {
        // An entry of 3 makes three separate calls, and 0 makes none.
        for (int i = 0; i < times; ++i) {
            run();
        }
    });
}

} // namespace

OptionGroup Groups::Achievements()
{
    using enum core::Workstation;
    return {
        "Achievements",
        {{"PlatformLevel", Level(&AnalyticsModel::maximumPlatformLevel, Deed::UpgradeFloor, Platform)},
         {"ElevatorLevel", Level(&AnalyticsModel::maximumElevatorLevel, Deed::UpgradeElevator, Elevator)},
         {"DelivererLevel", Level(&AnalyticsModel::maximumDelivererLevel, Deed::UpgradeDeliverer, Deliverer)},
         {"LaunchedFloors", Highest(&AnalyticsModel::maximumRocketSizeLaunched, Deed::LaunchRocket,
                                    [](int floors) { Statistics().LaunchRocket(floors); })},
         {"CatchInLaunch", Often([] { Statistics().CompleteMinigameInteraction(true); })},
         {"MissInLaunch", Often([] { Statistics().CompleteMinigameInteraction(false); })},
         {"CollectItems", Often([] { Statistics().CollectDropItem(); })}}};
}

} // namespace devtools
