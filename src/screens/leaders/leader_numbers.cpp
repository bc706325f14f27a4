/*
 * Turns leaders' numbers into the texts that the page and the celebration share. The table joins
 * each passive's id with its row and its format, so both screens show the same passives in the
 * same order.
 */
#include "screens/leaders/leader_numbers.h"

#include "foundation/format/value_format.h"
#include "foundation/text/time_format.h"

#include <algorithm>
#include <cmath>

namespace ui {

using economy::PassiveAbilityId;

namespace {

/// Nothing has no sign.
std::string Signed(const char* sign, float bonus)
{
    const std::string percent = foundation::NumberFormatter::ToPercentString(bonus);
    // Compares the texts, so a bonus that prints as zero gets no sign either.
    return percent == foundation::NumberFormatter::ToPercentString(0) ? percent : sign + percent;
}
std::string More(float bonus)
{
    return Signed("+", bonus);
}
std::string Less(float bonus)
{
    return Signed("-", bonus);
}

} // namespace

const std::array<LeaderPassive, 3> LeaderPassives{
    LeaderPassive{PassiveAbilityId::Production, "Production", More},
    LeaderPassive{PassiveAbilityId::UpgradeCost, "UpgradeCost", Less},
    LeaderPassive{PassiveAbilityId::WorkCycle, "WorkCycle", More}};

std::string ShortTime(float seconds)
{
    // Rounded before the choice, so 59.6 seconds counts as a full minute. 480 takes the single
    // unit, "8m"; 65 needs both, "1m 05s".
    const double whole = std::round(seconds);
    return whole < 60 || std::fmod(whole, 60) == 0 ? foundation::TimeFormatter::FormatSingleUnit(whole)
                                                   : foundation::TimeFormatter::Format(whole);
}

float LeaderPassive::Of(const economy::SuperWorkerBalance& balance) const
{
    // A passive missing from the balance counts as 0.
    const auto found = std::ranges::find(balance.passives, id, &economy::SuperWorkerBalance::Passive::id);
    return found == balance.passives.end() ? 0 : found->currentBonus;
}

} // namespace ui
