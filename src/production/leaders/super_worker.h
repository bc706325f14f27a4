#pragma once

#include "economy/leaders/super_worker_balance.h"
#include "production/modifiers/hangar_modifiers_manager.h"

#include <memory>
#include <string>

namespace production {

// A leader: brings his own crew to the hangar that he leads, and makes it better.
class SuperWorker {
public:
    static constexpr const char* DEFAULT_ID = "super_worker_00";

    // Stands in wherever nobody was sent.
    static const std::shared_ptr<SuperWorker>& DefaultWorker();

    const std::string& Id() const { return balance->Id(); }
    const economy::SuperWorkerBalance& Balance() const { return *balance; }
    const economy::SuperWorkerTeam& Team() const { return *team; }
    ModifierSource& PassiveBoostManager() { return passives; }

    explicit SuperWorker(const economy::SuperWorkerBalance& atLevel);

private:
    const economy::SuperWorkerBalance* balance;
    const economy::SuperWorkerTeam* team;
    ModifierSource passives;
};

} // namespace production
