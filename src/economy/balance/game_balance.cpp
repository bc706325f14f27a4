#include "economy/balance/game_balance.h"

#include "economy/remote_settings.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace economy {

using core::HangarId;
using foundation::Number;

namespace {
// A rocket that costs so many times the last one can't be built until the player has long moved on.
constexpr double FarOff = 1000;
} // namespace

GameBalance::GameBalance(const GameCommonValues& row, const GameBaseValues& base, const GameBalance* previous,
                         int theMission)
    : mission(theMission),
      payloadCostFactor(row.multiplierResourcesGoal < FarOff ? base.payloadCostFactor : 0),
      researchCostFactor(base.researchCostFactor),
      resourceRewardType(base.resourceType),
      resourceRewardAmount(row.artifactResourcesReward),
      startingFloorCount(base.startingFloorCount),
      floorCost(row.floorCost)
{
    baseScienceGoal =
        previous ? previous->baseScienceGoal * row.multiplierResourcesGoal : Number(base.baseResourcesGoal);
    baseUnlockCost = baseScienceGoal * row.multiplierUnlockCost;
    scienceGoal = baseScienceGoal;
    unlockCost = baseUnlockCost;

    const HangarId hangar(base.hangarId);
    if (const auto* entry =
            RemoteSettings::GameBalance::RemoteOverrideBalance.Value().Find(hangar, mission)) {
        scienceGoal = Number(entry->goal);
        unlockCost = Number(entry->payload);
    } else if (const auto* scale = RemoteSettings::GameBalance::RemoteBalance.Value().Find(hangar)) {
        scienceGoal *= scale->goalMultiplier;
        unlockCost *= scale->goalMultiplier;
    }
}

Number GameBalance::GetScienceGoal(const HangarModifiers& hangar, const HangarModifiers& global) const
{
    return scienceGoal * hangar.buildGoal * global.buildGoal;
}

Number GameBalance::GetUnlockCost(const HangarModifiers& hangar, const HangarModifiers& global) const
{
    return unlockCost * hangar.payloadCost * global.payloadCost;
}

std::string GameBalance::ToString() const
{
    return fmt::format("Mission={}, ScienceGoal={}, UnlockCost={}", mission, scienceGoal.ToString("N"),
                       unlockCost.ToString("N"));
}

HangarBalance::HangarBalance(const GameBaseValues& row)
    : hangarId(row.hangarId),
      baseResourcesGoal(row.baseResourcesGoal),
      rocketsToUnlock(row.rocketsToUnlock),
      unlockCost(row.unlockCost),
      hangarName(row.hangarName),
      planetName(row.planetName),
      regionName(row.regionName),
      regionId(row.regionId),
      generatedResource(row.resourceType)
{
}

std::string HangarBalance::ToString() const
{
    return fmt::format("Hangar={}, BaseResourcesGoal={}, RocketsToUnlock={}, UnlockCost={}, HangarName={}, "
                       "PlanetName={}, RegionName={}, RegionId={}, GeneratedResource={}",
                       hangarId.ToString(), baseResourcesGoal, rocketsToUnlock, unlockCost.ToString("N"),
                       hangarName, planetName, regionName, regionId, static_cast<int>(generatedResource));
}

HangarBalanceDatabase::HangarBalanceDatabase(const std::vector<GameBaseValues>& rows)
    : hangarBalances(rows.begin(), rows.end())
{
    std::ranges::sort(hangarBalances, {}, &HangarBalance::hangarId);
    const auto twice = std::ranges::adjacent_find(hangarBalances, {}, &HangarBalance::hangarId);
    if (twice != hangarBalances.end()) {
        throw std::invalid_argument(twice->hangarId.ToString() + " stands in the hangar table twice");
    }
    for (const HangarBalance& balance : hangarBalances) {
        hangarsByRegion[balance.regionId].push_back(balance.hangarId);
    }
}

const HangarBalance* HangarBalanceDatabase::GetHangarBalance(HangarId id) const
{
    const auto found = std::ranges::lower_bound(hangarBalances, id, {}, &HangarBalance::hangarId);
    return found != hangarBalances.end() && found->hangarId == id ? &*found : nullptr;
}

const HangarBalance* HangarBalanceDatabase::GetNextHangar(HangarId id) const
{
    const HangarBalance* balance = GetHangarBalance(id);
    return balance && balance != &hangarBalances.back() ? balance + 1 : nullptr;
}

const HangarBalance* HangarBalanceDatabase::GetPreviousHangar(HangarId id) const
{
    const HangarBalance* balance = GetHangarBalance(id);
    return balance && balance != &hangarBalances.front() ? balance - 1 : nullptr;
}

const std::vector<HangarId>& HangarBalanceDatabase::GetHangarsIdsByRegion(int region) const
{
    static const std::vector<HangarId> none;
    const auto found = hangarsByRegion.find(region);
    return found == hangarsByRegion.end() ? none : found->second;
}

} // namespace economy
