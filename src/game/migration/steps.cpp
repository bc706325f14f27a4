#include "game/migration/steps.h"

#include <algorithm>
#include <limits>

namespace game::Migration {

std::vector<core::GameSaveMigrator> AllSteps()
{
    std::vector<core::GameSaveMigrator> all = GameSessionSteps();
    for (auto&& steps : {HangarSteps(), PlayerSteps()}) {
        all.insert(all.end(), steps.begin(), steps.end());
    }
    return all;
}

int Saturated(long long value)
{
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(std::clamp<long long>(value, Limits::min(), Limits::max()));
}

void Earn(core::BaseCurrencyModel<int>& wallet, int amount)
{
    wallet.totalEarned = Saturated(0LL + wallet.totalEarned + amount);
    wallet.current = Saturated(0LL + wallet.current + amount);
}

int Count(int saved)
{
    return std::max(saved, 0);
}

} // namespace game::Migration
