#pragma once

#include "boosts/gifts/gift_settings.h"
#include "economy/currency/currency.h"

namespace boosts {

/// What somebody has brought. Its worth is settled as the player taps him.
struct Gift {
    GiftType type;
    core::PrizeTier tier;
    bool isFree;
    economy::Currency plain;  // without what the dog's boost adds
    economy::Currency reward; // what is paid

    bool HasBonus() const { return reward.value > plain.value; }
};

} // namespace boosts
