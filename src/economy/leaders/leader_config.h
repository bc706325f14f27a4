#pragma once

#include "core/types/workstation.h"

#include <string>
#include <vector>

namespace economy {

/// Flags; the leaders' active skills. Most act on durations, production or prices of the hangar's workers.
enum class WorkerBoostEffect {
    None = 0,
    TripTime = 1,
    WorkSpeed = 2,
    UpgradeCost = 4,
    LoadSpeed = 8,
    UnloadSpeed = 16,
    SoftCurrencyGeneration = 32,
    MultiplyOutput = 64,
    MixedSpeeds = 128,
    SuperDrops = 256
};

enum class PassiveAbilityId { Production, UpgradeCost, WorkCycle };

/// One skill. Element 0 of its lists stands for a skill that isn't bought yet.
template <class Id>
struct AbilityInfo {
    Id id{};
    std::vector<float> upgradeBonuses;
    std::vector<int> upgradeCosts;

    /// Past the last level these throw std::out_of_range.
    float GetUpgradeBonus(int level) const { return upgradeBonuses.at(level); }
    int GetUpgradeCost(int level) const { return upgradeCosts.at(level); }

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("upgradeBonuses", self.upgradeBonuses);
        fields("upgradeCosts", self.upgradeCosts);
    }
};
using ActiveAbilityInfo = AbilityInfo<WorkerBoostEffect>;
using PassiveAbilityInfo = AbilityInfo<PassiveAbilityId>;

/// One leader as the designers wrote it; the lists go by level.
struct SuperWorkerConfig {
    std::string id;
    int teamId = 0;
    std::string region; // the hangar from which on the leader appears
    std::vector<int> currencyUpgradeCosts;
    WorkerBoostEffect mainActiveSkill = WorkerBoostEffect::None;
    std::vector<PassiveAbilityInfo> passives;
    std::vector<ActiveAbilityInfo> actives;
    std::vector<int> cardUpgradeCosts;
    std::vector<float> cooldowns;
    std::vector<float> durations;

    int MaxLevel() const { return static_cast<int>(cardUpgradeCosts.size()); }

    static void Describe(auto& self, auto& fields)
    {
        fields("id", self.id);
        fields("teamId", self.teamId);
        fields("region", self.region);
        fields("currencyUpgradeCosts", self.currencyUpgradeCosts);
        fields("mainActiveSkill", self.mainActiveSkill);
        fields("passives", self.passives);
        fields("actives", self.actives);
        fields("cardUpgradeCosts", self.cardUpgradeCosts);
        fields("cooldowns", self.cooldowns);
        fields("durations", self.durations);
    }
};

struct SuperWorkerConfigWrapper {
    std::vector<SuperWorkerConfig> collection;

    static void Describe(auto& self, auto& fields) { fields("collection", self.collection); }
};

/// One crew member of a leader's team, a row of the team table. The id is also the name of his look.
struct WorkerInfo {
    int teamId = 0;
    core::Workstation workstation = core::Workstation::Platform;
    std::string id;
    core::WorkerBodyType bodyType = core::WorkerBodyType::Common;

    static void Columns(auto& self, auto& column)
    {
        column(0, self.teamId);
        column(1, self.workstation);
        column(2, self.id);
        column(3, self.bodyType);
    }
};

} // namespace economy
