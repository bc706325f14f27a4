#include "economy/balance/balance_database.h"

#include "core/save/hangar_models.h"
#include "economy/game_context.h"
#include "engine/base/log.h"

#include <fmt/format.h>

#include <algorithm>

namespace economy {

using core::HangarId;

namespace {

WorkAreaKind MakeKind(core::Workstation workstation, const BalanceTables::WorkArea& area)
{
    return {workstation, area.maxLevel, area.boosts, area.bands};
}

} // namespace

BalanceDatabase::BalanceDatabase(BalanceTables theTables)
    : tables(std::move(theTables)),
      engineers(MakeKind(core::Workstation::Platform, tables.engineers)),
      deliverers(MakeKind(core::Workstation::Deliverer, tables.deliverers)),
      elevators(MakeKind(core::Workstation::Elevator, tables.elevators)),
      hangars(tables.hangars)
{
    if (tables.hangars.empty()) {
        throw std::invalid_argument(Name() + " has no hangars");
    }
}

HangarId BalanceDatabase::FirstHangar() const
{
    return tables.missions.begin()->first;
}

const WorkAreaKind& BalanceDatabase::GetWorkAreaKind(core::Workstation workstation) const
{
    return workstation == core::Workstation::Platform    ? engineers
           : workstation == core::Workstation::Deliverer ? deliverers
                                                         : elevators;
}

const WorkAreaBalance& BalanceDatabase::GetEngineerBalance(HangarId hangar, int floor, int workerLevel) const
{
    return Find(engineers, tables.engineers, "GetEngineerBalance", hangar, floor, workerLevel);
}

const WorkAreaBalance& BalanceDatabase::GetElevatorBalance(HangarId hangar, int workerLevel) const
{
    return Find(elevators, tables.elevators, "GetElevatorBalance", hangar, 0, workerLevel);
}

const WorkAreaBalance& BalanceDatabase::GetDelivererBalance(HangarId hangar, int workerLevel) const
{
    return Find(deliverers, tables.deliverers, "GetDelivererBalance", hangar, 0, workerLevel);
}

const WorkAreaBalance& BalanceDatabase::GetWorkAreaBalance(HangarId hangar, core::Workstation workstation,
                                                           int floor, int workerLevel) const
{
    switch (workstation) {
    case core::Workstation::Platform:
        return GetEngineerBalance(hangar, floor, workerLevel);
    case core::Workstation::Elevator:
        return GetElevatorBalance(hangar, workerLevel);
    case core::Workstation::Deliverer:
        return GetDelivererBalance(hangar, workerLevel);
    }
    Fail("GetWorkAreaBalance", hangar, floor, workerLevel);
}

const WorkAreaBalance& BalanceDatabase::Find(const WorkAreaKind& kind, const BalanceTables::WorkArea& area,
                                             std::string_view location, HangarId hangar, int floor,
                                             int level) const
{
    level = std::clamp(level, 0, kind.maxLevel);
    const LevelsKey key{hangar, kind.workstation, floor};
    auto found = levels.find(key);
    if (found == levels.end()) {
        const auto base =
            std::ranges::find(area.baseValues, hangar.ToString(), &WorkAreaBaseValues::hangarId);
        if (base == area.baseValues.end() || floor < 0 || floor >= core::GameInfoModel::MaximumFloors) {
            Fail(location, hangar, floor, level);
        }
        found = levels.try_emplace(key, kind, *base, floor).first;
    }
    return found->second.At(level);
}

const GameBalance& BalanceDatabase::GetGameBalance(HangarId hangar, int missionLevel) const
{
    const GameBalance* balance = TryGetGameBalance(hangar, missionLevel);
    if (!balance) {
        Fail("GetGameBalance", hangar, 0, 0);
    }
    return *balance;
}

const GameBalance* BalanceDatabase::TryGetGameBalance(HangarId hangar, int missionLevel) const
{
    const auto rows = tables.firstMissionsServeAll ? tables.missions.begin() : tables.missions.find(hangar);
    const auto base = std::ranges::find(tables.hangars, hangar.ToString(), &GameBaseValues::hangarId);
    if (missionLevel < 0 || rows == tables.missions.end() || rows->second.empty() ||
        base == tables.hangars.end()) {
        return nullptr;
    }
    // Past the last row the last row repeats.
    auto& chain = missions[hangar];
    for (int mission = static_cast<int>(chain.size()); mission <= missionLevel; ++mission) {
        const auto& row = rows->second[std::min<std::size_t>(mission, rows->second.size() - 1)];
        chain.emplace_back(row, *base, chain.empty() ? nullptr : &chain.back(), mission);
    }
    return &chain[missionLevel];
}

foundation::Number BalanceDatabase::GetPayloadCost(HangarId hangar) const
{
    const auto rows = tables.missions.find(hangar);
    if (rows == tables.missions.end() || rows->second.empty()) {
        Fail("GetPayloadCost", hangar, 0, 0);
    }
    return foundation::Number(std::ranges::max(rows->second, {}, &GameCommonValues::mission).floorCost);
}

int BalanceDatabase::GetRegion(HangarId hangar) const
{
    const HangarBalance* balance = GetHangarBalance(hangar);
    if (!balance) {
        Fail("GetRegion", hangar, 0, 0);
    }
    return balance->regionId;
}

void BalanceDatabase::Fail(std::string_view location, HangarId hangar, int floor, int level) const
{
    throw BalanceDatabaseException(
        fmt::format("{} not found {}, floor={}, level={}. BalanceName={}, RocketsLaunched={}", location,
                    hangar.ToString(), floor, level, Name(), Context().totalRocketsLaunched()));
}

const std::string& SeasonBalanceDatabase::SeasonLocalizationTag() const
{
    return Tables().hangars.front().seasonName;
}

} // namespace economy
