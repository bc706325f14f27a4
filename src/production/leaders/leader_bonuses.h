#pragma once

#include "economy/leaders/leader_balance.h"
#include "production/mission/hangar_modifiers_manager.h"

namespace production {

/// What a leader's passive skills do for his hangar at one level.
class SuperWorkerHangarModifiers : public ModifierSource {
public:
    SuperWorkerHangarModifiers() = default;
    explicit SuperWorkerHangarModifiers(const economy::SuperWorkerBalance& balance) { Evaluate(balance); }

    void Evaluate(const economy::SuperWorkerBalance& balance);
};

} // namespace production
