#pragma once

#include "core/types/workstation.h"
#include "economy/balance/hangar_modifiers.h"
#include "economy/tables/work_area_tables.h"
#include "foundation/number/number.h"

#include <map>
#include <string>
#include <vector>

namespace economy {

/// What all work areas of one kind share in one balance database.
class WorkAreaKind {
public:
    /// Throws std::invalid_argument when the bands don't cover every level from 0 on, or take no time.
    WorkAreaKind(core::Workstation workstation, int maxLevel, std::vector<int> boosts,
                 std::vector<WorkAreaBand> bands);

    const WorkAreaBand& BandOf(int level) const;
    /// The first level after this one's band.
    int EndOfBand(int level) const;

    core::Workstation workstation;
    int maxLevel;
    std::vector<int> boosts; // the levels that pay hard currency, ascending
    int maxWorkers = 0;
    std::vector<int> workerCountIncreaseLevels; // the first level of each crew size, from 0 on

private:
    std::vector<WorkAreaBand> bands;
};

/// What bonuses make of the tables of one work area. The times are factors on durations.
struct WorkAreaFactors {
    float tripTime = 1;
    float loadTime = 1;
    float unloadTime = 1;
    float production = 1; // of its own crew
    float income = 1;     // of all crews from here to the rocket: each makes more of what it is given
};

WorkAreaFactors FactorsOf(core::Workstation workstation, const HangarModifiers& hangar,
                          const HangarModifiers& global, const WorkAreaBoostFactors& skills = {});

/// One work area at one level.
struct WorkAreaBalance {
    const WorkAreaKind* kind = nullptr;
    int floorLevel = 0;
    int workerLevel = 0;
    int workerCount = 0;
    float loadTime = 0;
    float roundTripTime = 0;
    float unloadTime = 0;
    int nextBoostLevel = 0; // 0 when there is none
    int previousBoostLevel = 0;
    int hardCurrencyPerBoost = 0;
    foundation::Number unlockCost;
    foundation::Number upgradeCost; // from this level to the next
    foundation::Number loadCapacity;

    foundation::Number GetTotalCapacity(int workers) const;
    /// What the goods of that many workers bring in per second once they have reached the rocket.
    foundation::Number GetTechPerSecond(int workers, const WorkAreaFactors& factors = {}) const;
    std::string ToString() const;
};

/// The levels of one work area, each worked out when it is first asked for: a player sees few of the
/// quarter of a million that the tables describe. Rows keep their place in memory; of the levels on the way
/// to them only what the next one grows from is kept.
class WorkAreaLevels {
public:
    WorkAreaLevels(const WorkAreaKind& kind, const WorkAreaBaseValues& base, int floor);

    const WorkAreaBalance& At(int level);

private:
    struct Amounts {
        foundation::Number upgradeCost;
        foundation::Number loadCapacity;
    };
    Amounts AmountsOf(int level);
    WorkAreaBalance Row(int level);

    const WorkAreaKind& kind;
    WorkAreaBaseValues base;
    int floor;
    std::vector<Amounts> marks; ///< on the way up, so that the next walk is short
    std::map<int, WorkAreaBalance> rows;
};

} // namespace economy
