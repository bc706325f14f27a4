#pragma once

#include "core/types/hangar_id.h"
#include "economy/leaders/leader_config.h"

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace economy {

/// One leader at one level. Costs are those of the next level.
struct SuperWorkerBalance {
    struct Passive {
        PassiveAbilityId id;
        float currentBonus;
    };

    SuperWorkerBalance(const SuperWorkerConfig& config, int level);

    const std::string& Id() const { return config->id; }
    int TeamId() const { return config->teamId; }
    int MaxLevel() const { return config->MaxLevel(); }
    WorkerBoostEffect MainActiveSkill() const { return config->mainActiveSkill; }
    const std::vector<ActiveAbilityInfo>& Actives() const { return config->actives; }

    const SuperWorkerConfig* config;
    int level;
    std::vector<Passive> passives;
    int cardUpgradeCost = 0;
    int currencyUpgradeCost = 0;
    int cardsRequiredToMaxLevel = 0;
    float abilityDuration = 0; // seconds
    float abilityCooldown = 0;
    core::HangarId unlockAt;
};

/// The crew that a leader brings along.
class SuperWorkerTeam {
public:
    std::span<const WorkerInfo> Engineers() const { return engineers; }
    std::span<const WorkerInfo> Deliverers() const { return deliverers; }
    std::span<const WorkerInfo> Elevators() const { return elevators; }
    std::span<const WorkerInfo> Roster(core::Workstation station) const;

    /// None when the station has no such worker.
    const WorkerInfo* FindWorker(std::string_view workerId, core::Workstation station) const;
    /// Someone who isn't active yet; none, with a log line, when everybody is.
    const WorkerInfo* GetRandomWorker(std::span<const std::string> activeWorkers,
                                      core::Workstation station) const;

private:
    friend class SuperWorkerDatabase;

    std::vector<WorkerInfo> engineers;
    std::vector<WorkerInfo> deliverers;
    std::vector<WorkerInfo> elevators;
};

class SuperWorkerDatabase {
public:
    /// Throws when a leader stands there twice, has an unreadable hangar or too short a list of bonuses.
    SuperWorkerDatabase(std::vector<SuperWorkerConfig> configs, const std::vector<WorkerInfo>& workers);
    SuperWorkerDatabase(const SuperWorkerDatabase&) = delete;
    SuperWorkerDatabase& operator=(const SuperWorkerDatabase&) = delete;

    const std::vector<SuperWorkerConfig>& Configs() const { return configs; }
    /// None for an unknown leader or a level that he can't reach.
    const SuperWorkerBalance* GetBalance(std::string_view superWorkerId, int level) const;
    /// Throws std::out_of_range for an unknown team.
    const SuperWorkerTeam& GetTeam(int teamId) const;

private:
    std::vector<SuperWorkerConfig> configs;
    std::map<std::string, std::vector<SuperWorkerBalance>, std::less<>> balances;
    std::map<int, SuperWorkerTeam> teams;
};

} // namespace economy
