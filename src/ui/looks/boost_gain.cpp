/*
 * Sets the multiplier that runs now beside the one that a further boost would lead to.
 */
#include "ui/looks/boost_gain.h"

#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "foundation/text/localized_text.h"

namespace ui {

std::string BoostGain(float multiplier)
{
    const auto& boosts = core::Get<boosts::IncomeBoostManager>();
    if (boosts.ActiveIncomeBoosts().empty()) {
        return "";
    }
    const float now = boosts.TotalMultiplier();
    // Multipliers add up: 2 running and 25 more make 27, not 50.
    return foundation::LocalizedText("Main/boost_beside_others").Format(now, now + multiplier);
}

} // namespace ui
