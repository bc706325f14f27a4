#pragma once

#include "foundation/number/number.h"

#include <string_view>

namespace progression {

// What three missions would count that no table offers.

struct PickedUp {
    bool isFuel = false;
    foundation::Number value;
};

/// "mission_01": barrels of fuel.
inline int NoBarrelLeftEvent(const PickedUp& thing)
{
    return thing.isFuel ? 1 : 0;
}
/// "mission_12": what they are worth.
inline int TimeIsMoneyEvent(const PickedUp& thing)
{
    return thing.isFuel ? static_cast<int>(thing.value) : 0;
}
/// "mission_21": batteries, not what the wheel and the dog add.
inline int PowerItUpRegionalEvent(std::string_view boostId)
{
    return boostId == "RouletteBoost" || boostId == "InstantBoost" ? 0 : 1;
}

} // namespace progression
