#pragma once

#include "core/types/currency_type.h"
#include "core/types/hangar_id.h"
#include "economy/balance/hangar_modifiers.h"
#include "economy/tables/hangar_tables.h"
#include "foundation/number/number.h"
#include "foundation/text/localization.h"

#include <map>
#include <string>
#include <vector>

namespace economy {

/// One mission of one hangar; missions count from 0, and each one's goal grows from the one before.
class GameBalance {
public:
    GameBalance(const GameCommonValues& row, const GameBaseValues& base, const GameBalance* previous,
                int mission);

    int mission;
    int payloadCostFactor; // 0: its payload isn't sold for hard currency
    double researchCostFactor;
    core::ArtifactResource resourceRewardType;
    int resourceRewardAmount;
    int startingFloorCount;
    foundation::Number floorCost;

    foundation::Number GetScienceGoal(const HangarModifiers& hangar, const HangarModifiers& global) const;
    /// The payload's price in soft currency.
    foundation::Number GetUnlockCost(const HangarModifiers& hangar, const HangarModifiers& global) const;
    std::string ToString() const;

private:
    /// From the tables alone; the next mission grows from these, so that a remote change touches one mission.
    foundation::Number baseScienceGoal;
    foundation::Number baseUnlockCost;
    foundation::Number scienceGoal;
    foundation::Number unlockCost;
};

/// What the universe map and the unlocking of hangars ask about a hangar. Names are localisation terms.
struct HangarBalance {
    explicit HangarBalance(const GameBaseValues& row);

    core::HangarId hangarId;
    double baseResourcesGoal;
    int rocketsToUnlock;
    foundation::Number unlockCost;
    std::string hangarName;
    std::string planetName;
    std::string regionName;
    int regionId;
    core::ArtifactResource generatedResource;

    std::string LocalizedHangarName() const { return foundation::Translate(hangarName); }
    std::string ToString() const;
};

class HangarBalanceDatabase {
public:
    /// Throws std::invalid_argument when a hangar stands there twice.
    explicit HangarBalanceDatabase(const std::vector<GameBaseValues>& rows);

    const std::vector<HangarBalance>& GetAllHangarsBalance() const { return hangarBalances; }
    // These give none for an unknown hangar or region.
    const HangarBalance* GetHangarBalance(core::HangarId id) const;
    const HangarBalance* GetNextHangar(core::HangarId id) const;
    const HangarBalance* GetPreviousHangar(core::HangarId id) const;
    const std::vector<core::HangarId>& GetHangarsIdsByRegion(int region) const;

private:
    std::vector<HangarBalance> hangarBalances; // ordered by id
    std::map<int, std::vector<core::HangarId>> hangarsByRegion;
};

} // namespace economy
