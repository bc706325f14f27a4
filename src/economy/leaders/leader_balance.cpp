/*
 * Expands each leader's configuration into one finished balance per level and sorts the crew table
 * into teams by station. The database constructor does all of this once; later lookups by leader
 * and level, or by team, only read the finished maps. Balances keep pointers into the database's
 * own configs, so that vector must stay unchanged, and the database must outlive the pointers and
 * references it hands out.
 */
#include "economy/leaders/leader_balance.h"

#include "core/save/hangar_models.h"
#include "engine/base/log.h"
#include "foundation/random/random_provider.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

namespace economy {

namespace {

// Past its end a list goes on with its last value.
template <class T>
T ByLevel(const std::vector<T>& list, int level)
{
    return list.empty() ? T() : list[std::min<std::size_t>(level, list.size() - 1)];
}

} // namespace

// The initializers read the members config and level, so those two must stay declared before the
// rest. With card costs 10, 20, 30, level 1 has a next cost of 20 and needs 20 + 30 = 50 cards to
// the top. At level 3 that sum is 0, while the next cost still repeats the last value, 30.
SuperWorkerBalance::SuperWorkerBalance(const SuperWorkerConfig& theConfig, int theLevel)
    : config(&theConfig),
      level(theLevel),
      cardUpgradeCost(ByLevel(config->cardUpgradeCosts, level)),
      currencyUpgradeCost(ByLevel(config->currencyUpgradeCosts, level)),
      cardsRequiredToMaxLevel(
          std::accumulate(config->cardUpgradeCosts.begin() + level, config->cardUpgradeCosts.end(), 0)),
      abilityDuration(ByLevel(config->durations, level)),
      abilityCooldown(ByLevel(config->cooldowns, level)),
      unlockAt(config->region)
{
    // Unlike the lists above, bonuses aren't stretched: a passive without an entry for this level
    // throws std::out_of_range.
    for (const PassiveAbilityInfo& passive : config->passives) {
        passives.push_back({passive.id, passive.GetUpgradeBonus(level)});
    }
}

std::span<const WorkerInfo> SuperWorkerTeam::Roster(core::Workstation station) const
{
    switch (station) {
    case core::Workstation::Platform:
        return engineers;
    case core::Workstation::Elevator:
        return elevators;
    case core::Workstation::Deliverer:
        return deliverers;
    }
    // A station without a case has an empty crew, so both searches find nobody there.
    return {};
}

const WorkerInfo* SuperWorkerTeam::FindWorker(std::string_view workerId, core::Workstation station) const
{
    const auto roster = Roster(station);
    const auto found = std::ranges::find(roster, workerId, &WorkerInfo::id);
    return found == roster.end() ? nullptr : &*found;
}

const WorkerInfo* SuperWorkerTeam::GetRandomWorker(std::span<const std::string> activeWorkers,
                                                   core::Workstation station) const
{
    std::vector<const WorkerInfo*> free;
    for (const WorkerInfo& worker : Roster(station)) {
        if (std::ranges::find(activeWorkers, worker.id) == activeWorkers.end()) {
            free.push_back(&worker);
        }
    }
    if (free.empty()) {
        engine::Log::Warning("[Leaders] Every worker of the team is at work already");
        return nullptr;
    }
    return free[foundation::RandomProvider::Instance().Range(0, static_cast<int>(free.size()))];
}

SuperWorkerDatabase::SuperWorkerDatabase(std::vector<SuperWorkerConfig> theConfigs,
                                         const std::vector<WorkerInfo>& workers)
    : configs(std::move(theConfigs))
{
    // Walks the member and not the moved-from parameter, because the balances keep the address of
    // each config.
    for (const SuperWorkerConfig& config : configs) {
        auto& levels = balances[config.id];
        // Level 0 is built even for a leader without card costs, so a filled list means that this
        // id came before.
        if (!levels.empty()) {
            throw std::invalid_argument("the leader " + config.id + " stands there twice");
        }
        // Three card costs make four levels, 0 to 3, so each passive then needs four bonuses.
        for (int level = 0; level <= config.MaxLevel(); ++level) {
            levels.emplace_back(config, level);
        }
    }
    for (const WorkerInfo& worker : workers) {
        // A team comes into being with its first worker; GetTeam throws for one that has no row in
        // the table.
        SuperWorkerTeam& team = teams[worker.teamId];
        (worker.workstation == core::Workstation::Platform    ? team.engineers
         : worker.workstation == core::Workstation::Deliverer ? team.deliverers
                                                              : team.elevators)
            .push_back(worker);
    }
}

const SuperWorkerBalance* SuperWorkerDatabase::GetBalance(std::string_view superWorkerId, int level) const
{
    const auto found = balances.find(superWorkerId);
    return found == balances.end() || level < 0 || level >= static_cast<int>(found->second.size())
               ? nullptr
               : &found->second[level];
}

const SuperWorkerTeam& SuperWorkerDatabase::GetTeam(int teamId) const
{
    const auto found = teams.find(teamId);
    if (found == teams.end()) {
        engine::Log::Error("Failed to get balance for teamId: {}", teamId);
        throw std::out_of_range("there is no team " + std::to_string(teamId));
    }
    return found->second;
}

} // namespace economy
