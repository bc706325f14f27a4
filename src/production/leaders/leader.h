#pragma once

#include "economy/balance/hangar_modifiers.h"
#include "economy/leaders/leader_balance.h"
#include "engine/base/event.h"
#include "production/leaders/leader_bonuses.h"
#include "production/leaders/leader_boost.h"
#include "production/leaders/leader_record.h"

#include <memory>
#include <string>

namespace production {

/// A leader. Cards make him better, which helps the hangar that he leads for good; skill points make his
/// boost stronger. He brings his own crew.
class SuperWorker {
public:
    static const char* const DefaultId;

    /// Stands in wherever nobody was sent.
    static const std::shared_ptr<SuperWorker>& DefaultWorker();

    explicit SuperWorker(SuperWorkerItemReference saved);
    SuperWorker(const SuperWorker&) = delete;
    SuperWorker& operator=(const SuperWorker&) = delete;

    engine::Event<> OnUpgrade;
    engine::Event<economy::WorkerBoostEffect> OnSkillUpgrade;

    std::string Id() const { return model.Id(); }
    bool IsDefault() const { return model.IsDefault(); }
    int Level() const { return model.Level(); }
    bool IsUnlocked() const { return Level() > 0; }
    bool IsAcquired() const { return IsUnlocked() || CurrentCardAmount() > 0; }
    bool IsNew() const { return model.IsNew(); }
    void SetIsNew(bool isNew) { model.SetIsNew(isNew); }
    int CurrentCardAmount() const { return model.CurrentCardAmount(); }
    int GoalCardAmount() const { return balance->cardUpgradeCost; }
    core::HangarId CurrentHangar() const { return model.CurrentHangar(); }
    core::HangarId UnlockAt() const { return balance->unlockAt; }

    const economy::SuperWorkerBalance& Balance() const { return *balance; }
    const economy::SuperWorkerTeam& Team() const { return *team; }
    SuperWorkerHangarModifiers& PassiveBoostManager() { return passives; }
    SuperWorkerBoostManager& BoostManager() { return boost; }

    SkillUpgradeInfoList ActiveSkills() const { return model.ActiveSkills(); }
    economy::WorkerBoostEffect MainActiveSkill() const { return balance->MainActiveSkill(); }
    /// What a skill is worth now; nothing for one that he hasn't learnt.
    std::optional<float> CurrentBonus(economy::WorkerBoostEffect skill) const;
    /// What his skills do to each work area at this moment; nothing while he rests.
    economy::WorkAreaBoostFactors BoostFactors() const;

    /// Whether the player has the cards for his next level.
    bool HasCards() const;
    /// And the hard currency, too.
    bool CanUpgrade() const;
    /// Pays both for it. False, and nothing has changed, when he can't have it.
    bool Upgrade();
    /// In skill currency. None at the end of the skill's list, or for a skill that isn't his.
    std::optional<int> SkillUpgradeCost(economy::WorkerBoostEffect skill) const;
    bool UpgradeSkill(economy::WorkerBoostEffect skill, int amount = 1);

private:
    friend class SuperWorkerManager;

    const economy::ActiveAbilityInfo* FindAbility(economy::WorkerBoostEffect skill) const;
    const economy::SuperWorkerBalance& BalanceAt(int level) const;

    SuperWorkerItemReference model;
    const economy::SuperWorkerBalance* balance;
    const economy::SuperWorkerTeam* team;
    SuperWorkerHangarModifiers passives;
    SuperWorkerBoostManager boost;
};

} // namespace production
