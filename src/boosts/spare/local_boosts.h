#pragma once

#include "boosts/income_boost_calculator.h"
#include "core/save/boost_models.h"

#include <map>
#include <vector>

namespace boosts::IncomeBoostCalculator {

// Batteries that would work in one hangar only. All of the game's are global.

struct IncomeBoostDuration {
    engine::TimeSpan duration;
    float multiplier = 0;
};
using LocalBoosts = std::map<core::HangarId, std::vector<IncomeBoostDuration>>;

LocalBoosts CalculateLocalBoosts(Boosts boosts);
/// Until the last of them ends; zero when there is none.
engine::TimeSpan GetCurrentLocalDuration(core::HangarId hangar, const LocalBoosts& boosts);
/// All together; 1 when there is none.
float GetCurrentLocalMultiplier(core::HangarId hangar, const LocalBoosts& boosts);

} // namespace boosts::IncomeBoostCalculator
