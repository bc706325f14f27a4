/*
 * Gives prizes to the player, after adding up those of a kind so that each kind is applied as a
 * single reward. Two prizes of 50 and 30 of one currency come as one of 80.
 */
#include "progression/seasons/season_prizes.h"

#include "economy/player/reward.h"

namespace progression {

namespace {

bool AreOfAKind(const core::GenericRewardModel& one, const core::GenericRewardModel& other)
{
    // Amounts are compared only as zero or not, so a prize without currency isn't joined to one
    // that pays some of the same type.
    return one.item.itemId == other.item.itemId && one.dropTable.tableId == other.dropTable.tableId &&
           one.currency.type == other.currency.type &&
           (one.currency.amount != 0) == (other.currency.amount != 0);
}

} // namespace

void GivePrizes(const std::vector<core::GenericRewardModel>& prizes)
{
    std::vector<core::GenericRewardModel> sums;
    for (const core::GenericRewardModel& prize : prizes) {
        const auto same = std::ranges::find_if(sums, [&](const auto& sum) { return AreOfAKind(sum, prize); });
        if (same == sums.end()) {
            sums.push_back(prize);
            continue;
        }
        same->item.amount += prize.item.amount;
        same->currency.amount += prize.currency.amount;
        same->dropTable.amount += prize.dropTable.amount;
    }
    for (const core::GenericRewardModel& sum : sums) {
        economy::Reward(sum).Apply(economy::CurrencyEarnSource::SeasonEvent, true, true);
    }
}

} // namespace progression
