#include "boosts/spare/local_boosts.h"

#include <algorithm>

namespace boosts {

IncomeBoostCalculator::LocalBoosts IncomeBoostCalculator::CalculateLocalBoosts(Boosts boosts)
{
    LocalBoosts local;
    for (const auto& boost : boosts) {
        if (boost->boostType == core::IncomeBoostType::Local) {
            local[boost->hangar].push_back(
                {engine::TimeSpan::FromSeconds(boost->duration), boost->multiplier});
        }
    }
    return local;
}

engine::TimeSpan IncomeBoostCalculator::GetCurrentLocalDuration(core::HangarId hangar,
                                                                const LocalBoosts& boosts)
{
    const auto found = boosts.find(hangar);
    return found == boosts.end()
               ? engine::TimeSpan::Zero
               : std::ranges::max_element(found->second, {}, &IncomeBoostDuration::duration)->duration;
}

float IncomeBoostCalculator::GetCurrentLocalMultiplier(core::HangarId hangar, const LocalBoosts& boosts)
{
    const auto found = boosts.find(hangar);
    if (found == boosts.end()) {
        return BaseMultiplier;
    }
    float sum = 0;
    for (const IncomeBoostDuration& boost : found->second) {
        sum += boost.multiplier;
    }
    return sum;
}

} // namespace boosts
