#pragma once

#include "economy/balance/hangar_modifiers.h"
#include "economy/leaders/leader_config.h"
#include "engine/base/event.h"

#include <memory>
#include <vector>

namespace production {

class SuperWorker;

/// What the boost of the hangar's leader does to a work area while it runs.
class WorkAreaBoost {
public:
    /// Whenever the factors have changed; true while there is a boost.
    engine::Event<bool> OnModifiersChange;

    /// Forgets the leader before him, with everything that he did.
    void Follow(std::shared_ptr<SuperWorker> leader);

    const economy::WorkAreaBoostFactors& Factors() const { return factors; }
    bool IsAnyActive() const { return !active.empty(); }
    bool IsBoostActive(economy::WorkerBoostEffect effects) const;
    bool IsAnyActiveAffectingTotalProduction() const;
    bool IsAnyWorkBoostActive() const;
    bool IsAnyMoveSpeedBoostActive() const;
    bool IsUpgradeCostActive() const { return IsBoostActive(economy::WorkerBoostEffect::UpgradeCost); }
    /// The skill's strength; 0 while it doesn't work.
    float Strength(economy::WorkerBoostEffect effect) const;

private:
    struct ActiveSkill {
        economy::WorkerBoostEffect effect;
        float bonus;
    };
    void Evaluate();

    std::shared_ptr<SuperWorker> superWorker;
    engine::Subscriptions subscriptions;
    std::vector<ActiveSkill> active;
    economy::WorkAreaBoostFactors factors;
};

} // namespace production
