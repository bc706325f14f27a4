#pragma once

#include "core/save/reward_models.h"
#include "shop/store.h"

#include <vector>

namespace shop {

/// How many times as much Space Cash something is worth as the smallest pack gives for the same money. A
/// tenth that isn't full doesn't count: players pay by this. 1 when it can't be said.
float ValueFactor(const IStore& store, float cash, double price);
/// What the contents of a bundle would cost in Space Cash. What isn't sold for that counts nothing.
float ValueOf(const std::vector<core::GenericRewardModel>& items);

} // namespace shop
