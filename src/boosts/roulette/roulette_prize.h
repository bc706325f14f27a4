#pragma once

#include "core/save/reward_models.h"
#include "economy/currency/currency.h"
#include "economy/player/reward.h"

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace boosts {

/// A factor on all income for a while.
struct BoostPrize {
    int multiplier = 0;
    float duration = 0; // seconds
};
struct ItemPrize {
    std::string itemId;
    int count = 0;
};
/// Drawn from a table already: what is shown is what is given.
struct DrawnPrize {
    economy::Reward reward;
};

/// What a slice of the wheel gives now.
using RoulettePrize = std::variant<BoostPrize, economy::Currency, ItemPrize, DrawnPrize>;

/// Seconds of production become an amount. None for what the game doesn't know (any more).
std::optional<RoulettePrize> ToPrize(const core::BoostRouletteRewardModel& reward);

/// Equal ones become one, which is shown and paid as such: two boosts of the same length add up. Returns its
/// place.
std::size_t Stack(std::vector<RoulettePrize>& won, const RoulettePrize& prize);
/// To the player, who is shown it.
void Pay(const RoulettePrize& prize);

std::string AmountText(const RoulettePrize& prize);
/// For statistics.
std::string KindOf(const RoulettePrize& prize);

} // namespace boosts
