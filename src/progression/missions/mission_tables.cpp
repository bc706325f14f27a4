/*
 * Says which deed of the player moves each kind of daily mission forward. When the tables are
 * read, every mission's number is looked up in Counted, and the table then joins the results into
 * one mask. FindDailyMission() hands out only missions with a deed.
 */
#include "progression/missions/mission_tables.h"

#include "economy/tables/database_assets.h"

#include <algorithm>
#include <utility>

namespace progression {

namespace {

constexpr std::pair<std::string_view, Deed> Counted[] = {
    {"mission_00", Deed::CollectItem},     {"mission_09", Deed::UpgradeFloor},
    {"mission_10", Deed::UpgradeElevator}, {"mission_11", Deed::UpgradeDeliverer},
    {"mission_13", Deed::CatchInLaunch},   {"mission_14", Deed::OpenLootBox},
    {"mission_15", Deed::LaunchRocket},    {"mission_20", Deed::UseBattery},
    {"mission_22", Deed::UpgradeAny},      {"mission_23", Deed::UseLeaderSkill},
    {"mission_24", Deed::BuyResearch},
};

} // namespace

void DailyMission::AfterRead()
{
    const auto* row = std::ranges::find(Counted, missionNumber, &std::pair<std::string_view, Deed>::first);
    counts = row == std::end(Counted) ? Deed::None : row->second;
}

void DailyMissionTable::AfterRead()
{
    for (const DailyMission& mission : missions) {
        counts = counts | mission.counts;
    }
}

const DailyMission* FindDailyMission(std::string_view id)
{
    const auto& missions = economy::JsonDatabase<DailyMissionTable>().missions;
    const auto found = std::ranges::find(missions, id, &DailyMission::id);
    // A number missing from Counted, such as mission_01, leaves None, so its mission is treated as
    // if the table didn't have it.
    return found == missions.end() || found->counts == Deed::None ? nullptr : &*found;
}

} // namespace progression
