#pragma once

#include "core/save/boost_models.h"

#include <memory>
#include <span>

/// Sums over many boosts. Their multipliers add up, and a plain 1 counts only where there is none.
namespace boosts::IncomeBoostCalculator {

using Boosts = std::span<const std::shared_ptr<core::IncomeBoostActivation>>;

inline constexpr float BaseMultiplier = 1;

float GetGlobalMultiplier(Boosts boosts);

/// How many seconds of plain income the time between the dates is worth, with the boosts that ran meanwhile.
double GetBoostedSeconds(engine::DateTime from, engine::DateTime to, Boosts boosts);

} // namespace boosts::IncomeBoostCalculator
