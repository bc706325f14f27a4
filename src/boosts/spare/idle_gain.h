#pragma once

#include "boosts/production_rate.h"

#include <algorithm>
#include <cstdint>
#include <limits>
#include <span>

namespace boosts {

/// What the hangars earn together while the player is away.
inline foundation::Number CalculateIdleGainPerSecondNoBoost(std::span<const core::GameInfo* const> hangars)
{
    foundation::Number sum = foundation::Number::Zero;
    for (const core::GameInfo* hangar : hangars) {
        sum += GetIdleRewardPerSecond(*hangar);
    }
    return sum;
}

/// What a time away is worth that lies between two numbers of hours: above the first, at most the second.
struct BoostTier {
    int lowest = 0;
    int highest = 0;
    float multiplier = 1;

    bool IsInInterval(double hours) const
    {
        const auto whole = static_cast<int>(
            std::clamp<double>(hours, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
        return whole > lowest && whole <= highest;
    }
};

} // namespace boosts
