#pragma once

#include "core/save/reward_models.h"

#include <algorithm>
#include <vector>

namespace progression {

/// The prizes of some steps of a track. A track that is too short has none for the others.
template <class Prize>
std::vector<core::GenericRewardModel> PrizesOf(const std::vector<Prize>& track, int first, int end)
{
    const int count = static_cast<int>(track.size());
    return {track.begin() + std::min(first, count), track.begin() + std::min(end, count)};
}

/// Gives the player all of them. Those of a kind come as one.
void GivePrizes(const std::vector<core::GenericRewardModel>& prizes);

} // namespace progression
