#pragma once

#include "boosts/roulette/boost_roulette.h"
#include "engine/base/log.h"
#include "engine/scene/now.h"

namespace boosts {

/// For a wheel that neither rests nor turns, which mustn't be.
inline void LogCurrentStateAsException(const BoostRoulette& wheel)
{
    engine::Log::Error("Roulette not on cooldown but with no available spins: CooldownEnd={}, UtcNow={}, "
                       "OnCooldown={}, Cooldown={}, MaxSpins={}, AvailableSpins={}",
                       wheel.CooldownEnd().Ticks(), engine::UtcNow().Ticks(), wheel.OnCooldown(),
                       BoostRoulette::Cooldown(), wheel.MaxSpins(), wheel.AvailableSpins());
}

} // namespace boosts
