#pragma once

#include "economy/balance/balance_database.h"
#include "foundation/number/number.h"
#include "production/mission/hangar.h"

#include <array>

namespace production {

class Mission;

inline constexpr float FloorHeight = 4;
/// The shaft stands at the left, the lanes run from there to the rocket at the right.
inline constexpr float ShaftX = -5.2f;

/// Puts up the work areas with their benches and lanes, one above the other, and joins them. Nobody works
/// before they are set up.
void LayOutChain(Mission& mission, int floorCount);

/// Starts the work from the mission's record, which must hold a floor for each one laid out.
void SetUpChain(Mission& mission);

/// What lasts, or what the next minute brings: with the goods of a very large pile, without those whom an
/// incident holds up.
enum class Outlook { Lasting, NextMinute };

/// What each link of the chain lets through per second with full crews at the present levels, by
/// Workstation; zero where nobody works.
using LinkRates = std::array<foundation::Number, 3>;
LinkRates RatesOfLinks(const Hangar& hangar, const economy::BalanceDatabase& balance,
                       const economy::HangarModifiers& global, const economy::WorkAreaBoostFactors& skills,
                       Outlook outlook = Outlook::Lasting);

/// What the hangar brings in per second: as much as the weakest link lets through.
foundation::Number PredictIncome(const Hangar& hangar, const economy::BalanceDatabase& balance,
                                 const economy::HangarModifiers& global,
                                 const economy::WorkAreaBoostFactors& skills = {},
                                 Outlook outlook = Outlook::Lasting);

} // namespace production
