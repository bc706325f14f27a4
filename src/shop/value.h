#pragma once

#include "core/save/reward_models.h"
#include "shop/store.h"

#include <vector>

namespace shop {

/// How much more Space Cash something is worth than the smallest pack gives for the same money; 1 when that
/// can't be said.
int ValueFactor(const IStore& store, float cash, double price);
/// What the contents of a bundle are worth in Space Cash.
float ValueOf(const std::vector<core::GenericRewardModel>& items);

} // namespace shop
