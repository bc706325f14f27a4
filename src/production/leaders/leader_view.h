#pragma once

#include "economy/items/catalog.h"
#include "production/leaders/leader_manager.h"

#include <memory>
#include <string>
#include <vector>

namespace production {

/// A leader as the screens show him, whether the player has met him or not. It looks things up anew each
/// time.
class SuperWorkerView {
public:
    /// Throws std::out_of_range for someone who isn't in the catalogue.
    SuperWorkerView(const SuperWorkerManager& manager, std::string id);

    const std::string& Id() const { return id; }
    std::string Name() const;
    /// None before the first card.
    std::shared_ptr<SuperWorker> ActiveWorker() const { return manager->GetSuperWorker(id); }
    const economy::SuperWorkerBalance& CurrentBalance() const;
    const economy::SuperWorkerTeam& WorkerTeam() const;

    int Level() const;
    bool IsUnlocked() const { return Level() > 0; }
    bool IsAcquired() const;
    bool IsNew() const;
    bool IsDefault() const { return id == SuperWorker::DefaultId; }
    bool IsMaxLevel() const { return Level() >= CurrentBalance().MaxLevel(); }
    core::HangarId CurrentHangar() const;
    bool IsAssigned() const { return CurrentHangar() != core::HangarId::Invalid; }

    int CurrentCardAmount() const;
    int CurrentCardAmountCapped() const;
    /// Enough cards for the next level.
    bool IsComplete() const { return CurrentCardAmount() >= CurrentBalance().cardUpgradeCost; }
    /// Waits for the player to give him that level, or to let him join.
    bool IsReady() const { return IsComplete() && !IsMaxLevel(); }

    /// Who isn't unlocked shows what his first level will bring; past the last level nothing is left to come.
    economy::HangarModifiers PassiveModifiers() const;
    economy::HangarModifiers NextPassiveModifiers() const;

private:
    const SuperWorkerManager* manager;
    std::string id;
    const economy::CatalogItem* item;
};

} // namespace production
