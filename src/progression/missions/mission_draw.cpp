#include "progression/missions/mission_draw.h"

#include "economy/game_context.h"
#include "economy/items/prize_drawer.h"
#include "economy/tables/database_assets.h"
#include "foundation/random/random_provider.h"

#include <algorithm>
#include <array>
#include <numeric>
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

int DrawObjective(const DailyMission& kind)
{
    const int hangars = static_cast<int>(economy::Context().availableHangars().size());
    if (kind.isDynamic) {
        return std::max(1, Draw(kind.baseObjective * hangars, kind.baseObjective * (hangars + 1)));
    }
    return Draw(std::max(1, kind.minObjectiveRange), kind.maxObjectiveRange);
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

std::shared_ptr<DefinedDailyMission> DrawMission(const MissionList& held)
{
    std::vector<const DailyMission*> kinds;
    for (const auto& mission : held) {
        if (const DailyMission* kind = FindDailyMission(mission->missionId)) {
            kinds.push_back(kind);
        }
    }
    std::vector<const DailyMission*> candidates;
    for (const DailyMission& kind : JsonDatabase<DailyMissionTable>().missions) {
        if (kind.counts != Deed::None &&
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
