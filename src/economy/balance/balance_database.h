#pragma once

#include "core/types/hangar_id.h"
#include "economy/balance/game_balance.h"
#include "economy/balance/work_area_balance.h"

#include <deque>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace economy {

/// One set of loaded tables.
struct BalanceTables {
    struct WorkArea {
        int maxLevel;
        std::vector<int> boosts;
        std::vector<WorkAreaBand> bands;
        std::vector<WorkAreaBaseValues> baseValues;
    };

    std::string name;
    WorkArea engineers;
    WorkArea deliverers;
    WorkArea elevators;
    std::vector<GameBaseValues> hangars;
    std::map<core::HangarId, std::vector<GameCommonValues>> missions;
    /// The tutorial has one mission table for every hangar.
    bool firstMissionsServeAll = false;
};

struct BalanceDatabaseException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Answers every question about balance from one set of tables. What it gives out stays valid, and where it
/// is, for as long as the database lives. Main thread only.
class BalanceDatabase {
public:
    /// Throws std::invalid_argument when the tables contradict themselves.
    explicit BalanceDatabase(BalanceTables tables);
    BalanceDatabase(const BalanceDatabase&) = delete;
    BalanceDatabase& operator=(const BalanceDatabase&) = delete;

    const std::string& Name() const { return tables.name; }
    core::HangarId FirstHangar() const;

    /// Levels beyond the ends count as the end. These throw a BalanceDatabaseException when the tables lack
    /// the hangar or the floor.
    const WorkAreaBalance& GetEngineerBalance(core::HangarId hangar, int floor, int workerLevel) const;
    const WorkAreaBalance& GetElevatorBalance(core::HangarId hangar, int workerLevel) const;
    const WorkAreaBalance& GetDelivererBalance(core::HangarId hangar, int workerLevel) const;
    /// The floor matters to platforms only.
    const WorkAreaBalance& GetWorkAreaBalance(core::HangarId hangar, core::Workstation workstation, int floor,
                                              int workerLevel) const;
    const WorkAreaKind& GetWorkAreaKind(core::Workstation workstation) const;

    /// Missions count from 0 and never end. Throws a BalanceDatabaseException when the hangar has none.
    const GameBalance& GetGameBalance(core::HangarId hangar, int missionLevel) const;
    /// None where GetGameBalance throws.
    const GameBalance* TryGetGameBalance(core::HangarId hangar, int missionLevel) const;
    /// In a season the price stands after those of the floors. Throws a BalanceDatabaseException when the
    /// tables lack the hangar.
    foundation::Number GetPayloadCost(core::HangarId hangar) const;

    const std::vector<HangarBalance>& GetAllHangarsBalance() const { return hangars.GetAllHangarsBalance(); }
    // These give none for an unknown hangar or region.
    const HangarBalance* GetHangarBalance(core::HangarId id) const { return hangars.GetHangarBalance(id); }
    const HangarBalance* GetNextHangar(core::HangarId id) const { return hangars.GetNextHangar(id); }
    const HangarBalance* GetPreviousHangar(core::HangarId id) const { return hangars.GetPreviousHangar(id); }
    const std::vector<core::HangarId>& GetHangarsIdsByRegion(int region) const
    {
        return hangars.GetHangarsIdsByRegion(region);
    }
    /// Throws a BalanceDatabaseException for an unknown hangar.
    int GetRegion(core::HangarId hangar) const;

protected:
    const BalanceTables& Tables() const { return tables; }
    [[noreturn]] void Fail(std::string_view location, core::HangarId hangar, int floor, int level) const;

private:
    const WorkAreaBalance& Find(const WorkAreaKind& kind, const BalanceTables::WorkArea& area,
                                std::string_view location, core::HangarId hangar, int floor, int level) const;

    BalanceTables tables;
    WorkAreaKind engineers;
    WorkAreaKind deliverers;
    WorkAreaKind elevators;
    HangarBalanceDatabase hangars;

    struct LevelsKey {
        core::HangarId hangar;
        core::Workstation workstation;
        int floor;
        auto operator<=>(const LevelsKey&) const = default;
    };
    mutable std::map<LevelsKey, WorkAreaLevels> levels;
    mutable std::map<core::HangarId, std::deque<GameBalance>> missions;
};

class SeasonBalanceDatabase : public BalanceDatabase {
public:
    using BalanceDatabase::BalanceDatabase;

    /// The localisation term of the season's name.
    const std::string& SeasonLocalizationTag() const;
    std::string SeasonName() const { return foundation::Translate(SeasonLocalizationTag()); }
};

} // namespace economy
