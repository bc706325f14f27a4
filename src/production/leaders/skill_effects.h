#pragma once

#include "core/types/workstation.h"
#include "economy/leaders/leader_config.h"

#include <string>

namespace production {

constexpr economy::WorkerBoostEffect operator|(economy::WorkerBoostEffect a, economy::WorkerBoostEffect b)
{
    return static_cast<economy::WorkerBoostEffect>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Contains(economy::WorkerBoostEffect source, economy::WorkerBoostEffect flags)
{
    return (static_cast<int>(source) & static_cast<int>(flags)) != 0;
}

inline constexpr auto AffectLoadTime =
    economy::WorkerBoostEffect::LoadSpeed | economy::WorkerBoostEffect::MixedSpeeds;
inline constexpr auto AffectUnloadTime = economy::WorkerBoostEffect::WorkSpeed |
                                         economy::WorkerBoostEffect::UnloadSpeed |
                                         economy::WorkerBoostEffect::MixedSpeeds;
inline constexpr auto AffectTripTime =
    economy::WorkerBoostEffect::TripTime | economy::WorkerBoostEffect::MixedSpeeds;

/// What the screens say of a skill and its strength. Effects that no leader has are empty.
std::string ToLocalizedTitle(economy::WorkerBoostEffect effect);
std::string ToLocalizedDescription(economy::WorkerBoostEffect effect, float value);
std::string GetSuffix(economy::WorkerBoostEffect effect);
/// In the unit of the suffix: 0.5 coins are 50 %, a time of 0.5 is a speed of 2x.
float ToVisualValue(economy::WorkerBoostEffect effect, float value);
std::string ToValueString(economy::WorkerBoostEffect effect, float value);
std::string ToSuffixedValueString(economy::WorkerBoostEffect effect, float value);

std::string ToLocalizedString(core::Workstation workstation);

} // namespace production
