#include "production/crews/upgrade_prices.h"

#include "production/crews/base_work_area.h"

#include <algorithm>

namespace production {

using foundation::Number;

Number UpgradePrices::Of(int levels)
{
    const auto count = static_cast<std::size_t>(std::clamp(levels, 0, LevelsLeft()));
    while (totals.size() < count) {
        AddNext();
    }
    return count == 0 ? Number::Zero : totals[count - 1];
}

int UpgradePrices::AffordableLevels(const Number& money)
{
    const auto left = static_cast<std::size_t>(LevelsLeft());
    while (totals.size() < left && (totals.empty() || totals.back() <= money)) {
        AddNext();
    }
    return static_cast<int>(std::ranges::upper_bound(totals, money) - totals.begin());
}

int UpgradePrices::LevelsLeft() const
{
    return std::max(0, area.Balance().kind->maxLevel - area.Level());
}

void UpgradePrices::AddNext()
{
    const Number next = area.GetLevelUpgradeCost(area.Level() + static_cast<int>(totals.size()));
    totals.push_back(totals.empty() ? next : totals.back() + next);
}

} // namespace production
