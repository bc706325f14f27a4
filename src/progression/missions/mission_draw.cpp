#include "progression/missions/mission_draw.h"

#include "core/by_type.h"
#include "economy/game_context.h"
#include "economy/items/prize_drawer.h"
#include "economy/tables/database_assets.h"
#include "engine/scene/now.h"
#include "foundation/random/random_provider.h"
#include "services/play_statistics.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>
#include <optional>
#include <utility>

namespace progression {

using core::DefinedDailyMission;
using economy::JsonDatabase;

namespace {

foundation::IRandomProvider& Chance()
{
    return foundation::RandomProvider::Instance();
}

/// Both ends included.
int Draw(int from, int to)
{
    return Chance().Range(from, std::max(from, to) + 1);
}

double ShareOfDay(MissionDifficulty difficulty)
{
    constexpr double shares[] = {0.15, 0.3, 0.6, 1};
    return shares[static_cast<int>(difficulty) - 1];
}

/// How much of it he does on a day; none where nobody counts it.
std::optional<double> UsualDay(Deed deed)
{
    constexpr double shareOfFloors = 0.7; // of all levels
    const core::AnalyticsModel& done = core::Get<services::PlayStatistics>().Model();
    const double days = std::max(1.0, (engine::UtcNow() - done.firstPlayTimeUtc).TotalDays());
    switch (deed) {
    case Deed::CollectItem:
        return done.dropItemsCollected / days;
    case Deed::UpgradeAny:
        return done.workstationLevelSum / days;
    case Deed::UpgradeFloor:
        return done.workstationLevelSum * shareOfFloors / days;
    case Deed::UpgradeElevator:
    case Deed::UpgradeDeliverer:
        return done.workstationLevelSum * (1 - shareOfFloors) / 2 / days;
    case Deed::CatchInLaunch:
        return done.minigameSuccessInteractions / days;
    case Deed::OpenLootBox:
        return done.cratesEarned / days;
    case Deed::LaunchRocket:
        return economy::Context().totalRocketsLaunched() / days;
    case Deed::BuyResearch:
        return done.researchesBought / days;
    default:
        return std::nullopt;
    }
}

/// Somewhere in its range: where a day of this player's takes it.
int DrawObjective(const DailyMission& kind)
{
    const int hangars = static_cast<int>(economy::Context().availableHangars().size());
    if (kind.isDynamic) {
        return std::max(1, Draw(kind.baseObjective * hangars, kind.baseObjective * (hangars + 1)));
    }
    const int least = std::max(1, kind.minObjectiveRange);
    const int most = std::max(least, kind.maxObjectiveRange);
    const auto day = UsualDay(kind.counts);
    return day ? static_cast<int>(
                     std::clamp(std::round(*day * ShareOfDay(kind.difficulty)), double(least), double(most)))
               : Draw(least, most);
}

MissionDifficulty DrawDifficulty(const std::vector<const DailyMission*>& held)
{
    const int sum = std::accumulate(held.begin(), held.end(), 0, [](int before, const DailyMission* mission) {
        return before + static_cast<int>(mission->difficulty);
    });
    // Beyond the table's end its last row goes on.
    const auto& rows = JsonDatabase<MissionChanceTable>().missionChances;
    const auto found = std::ranges::find(rows, sum, &MissionChance::currentDifficultySum);
    const MissionChance& row = found == rows.end() ? rows.back() : *found;
    const std::array<std::pair<MissionDifficulty, float>, 4> chances{{
        {MissionDifficulty::Easy, row.easyChance},
        {MissionDifficulty::Medium, row.mediumChance},
        {MissionDifficulty::Hard, row.hardChance},
        {MissionDifficulty::VeryHard, row.veryHardChance},
    }};
    return foundation::RandomUtils::WeightedRandom(
               chances, [](const auto& each) { return each.second; }, Chance())
        .first;
}

} // namespace

std::shared_ptr<DefinedDailyMission> MakeMission(const DailyMission& kind, bool mayPayBattery)
{
    auto mission = std::make_shared<DefinedDailyMission>();
    mission->missionId = kind.id;
    mission->objective = DrawObjective(kind);
    const auto& rewards = JsonDatabase<MissionRewardTable>().rewards;
    const MissionReward& reward = *std::ranges::find(rewards, kind.rewardId, &MissionReward::id);
    const economy::DropTablePrizeDrawer drawer;
    if (reward.cardDropRate >= Chance().Value()) {
        mission->rewardIds = drawer.DrawItems(reward.crateDropTableId, 1);
    } else if (mayPayBattery && reward.batteryDropRate >= Chance().Value()) {
        mission->rewardIds = drawer.DrawItems(reward.batteryDropTableId, 1);
    }
    if (mission->rewardIds.empty()) {
        mission->hardCurrencyReward = Draw(reward.minCredits, reward.maxCredits);
    }
    return mission;
}

std::shared_ptr<DefinedDailyMission> DrawMission(const MissionList& held, const DefinedDailyMission* swapped)
{
    std::vector<const DailyMission*> kinds;
    for (const auto& mission : held) {
        if (const DailyMission* kind = FindDailyMission(mission->missionId)) {
            kinds.push_back(kind);
        }
    }
    const DailyMission* unwanted = swapped ? FindDailyMission(swapped->missionId) : nullptr;
    std::vector<const DailyMission*> candidates;
    for (const DailyMission& kind : JsonDatabase<DailyMissionTable>().missions) {
        if (kind.counts != Deed::None && !(unwanted && kind.missionNumber == unwanted->missionNumber) &&
            std::ranges::find(kinds, kind.missionNumber, &DailyMission::missionNumber) == kinds.end()) {
            candidates.push_back(&kind);
        }
    }
    if (candidates.empty()) {
        return nullptr;
    }
    // Where nothing is left of that difficulty, another one will do.
    const auto others =
        std::ranges::partition(candidates, [wanted = DrawDifficulty(kinds)](const DailyMission* kind) {
            return kind->difficulty == wanted;
        });
    const int fitting = static_cast<int>(candidates.size() - others.size());
    return MakeMission(
        *candidates[Draw(0, (fitting > 0 ? fitting : static_cast<int>(candidates.size())) - 1)]);
}

} // namespace progression
