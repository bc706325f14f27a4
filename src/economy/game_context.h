#pragma once

#include "core/hangar_id.h"
#include "economy/tables/database_assets.h"

#include <functional>
#include <stdexcept>
#include <vector>

namespace economy {

// What the economy asks of the running game. The game session fills it in; until then a new game is assumed.
struct GameContext {
    std::function<int()> totalRocketsLaunched = [] { return 0; };
    std::function<std::vector<core::HangarId>()> availableHangars = [] {
        return std::vector{core::HangarId::FirstHangar};
    };
    // The tables of the running season. Throws when there is none.
    std::function<const DatabaseAssetCollection&()> seasonAssets = []() -> const DatabaseAssetCollection& {
        throw std::logic_error("there is no season");
    };
};

GameContext& Context();

} // namespace economy
