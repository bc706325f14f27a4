#pragma once

#include "core/types/hangar_id.h"
#include "foundation/number/number.h"

#include <functional>

namespace core {

/// What the records of hangars need to know of the balance, which lies above them. Set at start-up.
struct HangarRules {
    /// Whether this version has the place.
    std::function<bool(HangarId)> exists = [](HangarId) { return true; };
    /// The mission level with which a seasonal hangar starts.
    std::function<int(HangarId)> seasonStartLevel = [](HangarId) { return 2; };
    /// What a rocket of the hangar's n-th mission, counted from 0, takes to be built.
    std::function<foundation::Number(HangarId, int mission)> buildGoal = [](HangarId, int) {
        return foundation::Number::Zero;
    };
};

HangarRules& Rules();

} // namespace core
