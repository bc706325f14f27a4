#pragma once

#include "core/save/boost_models.h"
#include "economy/items/catalog.h"

#include <string>

/// What there is to ask of a boost: one that runs, or the battery that would start it.
namespace boosts {

using core::IncomeBoostActivation;
using economy::IncomeBoost;

/// Seconds until shortly before the end of the calendar: how long what is permanent lasts.
double MaxBoostDuration();

IncomeBoostActivation Activate(const IncomeBoost& boost);
double DurationOf(const IncomeBoost& boost);

engine::DateTime EndDate(const IncomeBoostActivation& boost);
/// Negative once it is over. One that rests keeps what it has.
engine::TimeSpan TimeLeft(const IncomeBoostActivation& boost);
bool HasExpired(const IncomeBoostActivation& boost);

std::string FormattedDuration(const IncomeBoost& boost);
std::string FormattedDuration(const IncomeBoostActivation& boost);

} // namespace boosts
