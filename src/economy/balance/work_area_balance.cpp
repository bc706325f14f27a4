#include "economy/balance/work_area_balance.h"

#include "foundation/number/mathn.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <iterator>
#include <limits>
#include <stdexcept>

namespace economy {

using foundation::Number;
using foundation::Mathn::Pow;

WorkAreaFactors FactorsOf(core::Workstation workstation, const HangarModifiers& hangar,
                          const HangarModifiers& global, const WorkAreaBoostFactors& skills)
{
    // By Workstation, so from the rocket back to the store.
    constexpr std::array stations{&HangarModifiers::platformProduction, &HangarModifiers::elevatorProduction,
                                  &HangarModifiers::delivererProduction};
    const float workTime = hangar.overallWorkSpeed * global.overallWorkSpeed;
    WorkAreaFactors factors{.tripTime = skills.tripTime * hangar.overallMoveSpeed * global.overallMoveSpeed,
                            .loadTime = skills.loadSpeed * workTime,
                            .unloadTime = skills.unloadSpeed * workTime};
    for (std::size_t link = 0; link <= static_cast<std::size_t>(workstation); ++link) {
        factors.production = skills.production * hangar.overallProduction * global.overallProduction *
                             hangar.*stations[link] * global.*stations[link];
        factors.income *= factors.production;
    }
    return factors;
}

WorkAreaKind::WorkAreaKind(core::Workstation theWorkstation, int theMaxLevel, std::vector<int> theBoosts,
                           std::vector<WorkAreaBand> theBands)
    : workstation(theWorkstation),
      maxLevel(theMaxLevel),
      boosts(std::move(theBoosts)),
      bands(std::move(theBands))
{
    if (bands.empty() || bands.front().level != 0 || bands.back().level > maxLevel ||
        !std::ranges::is_sorted(bands, {}, &WorkAreaBand::level)) {
        throw std::invalid_argument("the level bands must run from 0 to the maximum level");
    }
    for (const WorkAreaBand& band : bands) {
        if (!(band.loadTime + band.tripTime + band.unloadTime > 0)) {
            throw std::invalid_argument(fmt::format("the band from level {} takes no time", band.level));
        }
        if (&BandOf(band.level) == &band && band.workerCount > maxWorkers) {
            maxWorkers = band.workerCount;
            workerCountIncreaseLevels.push_back(band.level);
        }
    }
}

const WorkAreaBand& WorkAreaKind::BandOf(int level) const
{
    return *std::prev(std::ranges::upper_bound(bands, level, {}, &WorkAreaBand::level));
}

int WorkAreaKind::EndOfBand(int level) const
{
    const auto next = std::ranges::upper_bound(bands, level, {}, &WorkAreaBand::level);
    return next == bands.end() ? std::numeric_limits<int>::max() : next->level;
}

Number WorkAreaBalance::GetTotalCapacity(int workers) const
{
    return loadCapacity * workers;
}

Number WorkAreaBalance::GetTechPerSecond(int workers, const WorkAreaFactors& factors) const
{
    const float seconds =
        loadTime * factors.loadTime + roundTripTime * factors.tripTime + unloadTime * factors.unloadTime;
    return seconds > 0 ? GetTotalCapacity(workers) / Number(seconds) * factors.income : Number::Zero;
}

std::string WorkAreaBalance::ToString() const
{
    return fmt::format("Floor={}, Level={}, TripTime={}, WorkTime={}, WorkerCount={}, UpgradeCost={}, "
                       "WorkerCapacity={}, TotalCapacity={}",
                       floorLevel, workerLevel, roundTripTime, unloadTime, workerCount,
                       upgradeCost.ToString(), loadCapacity.ToString(),
                       GetTotalCapacity(workerCount).ToString());
}

WorkAreaLevels::WorkAreaLevels(const WorkAreaKind& theKind, const WorkAreaBaseValues& theBase, int theFloor)
    : kind(theKind),
      base(theBase),
      floor(theFloor),
      marks{{Number(base.baseCost) * Pow(Number(base.costPerFloor), floor),
             Number(base.baseCapacity) * Pow(Number(base.capacityPerFloor), floor)}}
{
}

const WorkAreaBalance& WorkAreaLevels::At(int level)
{
    const auto known = rows.find(level);
    return known != rows.end() ? known->second : rows.emplace(level, Row(level)).first->second;
}

WorkAreaLevels::Amounts WorkAreaLevels::AmountsOf(int level)
{
    constexpr int apart = 32;
    const int mark = std::min(level / apart, static_cast<int>(marks.size()) - 1);
    Amounts amounts = marks[mark];
    const WorkAreaBand* band = nullptr;
    int end = 0;
    for (int next = mark * apart + 1; next <= level; ++next) {
        if (next >= end) {
            band = &kind.BandOf(next);
            end = kind.EndOfBand(next);
        }
        const double bonus = next == band->level ? band->bonusCapacityMultiplier : 1;
        amounts = {amounts.upgradeCost * band->costMultiplier,
                   amounts.loadCapacity * (band->capacityMultiplier * bonus)};
        if (next == static_cast<int>(marks.size()) * apart) {
            marks.push_back(amounts);
        }
    }
    return amounts;
}

WorkAreaBalance WorkAreaLevels::Row(int level)
{
    const Amounts amounts = AmountsOf(level);
    const WorkAreaBand& band = kind.BandOf(level);
    WorkAreaBalance row{.kind = &kind,
                        .floorLevel = floor,
                        .workerLevel = level,
                        .workerCount = band.workerCount,
                        .loadTime = band.loadTime,
                        .roundTripTime = band.tripTime,
                        .unloadTime = band.unloadTime,
                        .hardCurrencyPerBoost = band.hardCurrencyPerBoost,
                        .upgradeCost = amounts.upgradeCost,
                        .loadCapacity = amounts.loadCapacity};
    row.unlockCost = kind.workstation == core::Workstation::Platform ? row.loadCapacity * 0.2
                                                                     : Number(base.baseCapacity * 0.01);
    const auto next = std::ranges::upper_bound(kind.boosts, level);
    row.nextBoostLevel = next == kind.boosts.end() ? 0 : *next;
    row.previousBoostLevel = next == kind.boosts.begin() ? 0 : *std::prev(next);
    return row;
}

} // namespace economy
