#pragma once

#include "core/game_info.h"
#include "foundation/number/number.h"

namespace boosts {

/// What full crews of the hangar earn per second, as its records have it: the hangar need not be on screen.
/// Zero while one link of the chain is missing. What lasts counts, such as research and the everlasting
/// battery; what runs out doesn't.
foundation::Number GetProductionPerSecond(const core::GameInfo& hangar);

/// What it brings in the next minute, per second: with all boosts and its leader's running skills, from goods
/// that have piled up for very long, too, and without those whom an incident holds up. No upgrade lowers it.
foundation::Number GetIncomePerSecond(const core::GameInfo& hangar);

/// What full crews bring per second with the boosts of this moment, without what passes sooner: skills, piles
/// and incidents.
foundation::Number GetUsualIncomePerSecond(const core::GameInfo& hangar);

/// The share that is earned while the player is away, before any boost.
foundation::Number GetIdleRewardPerSecond(const core::GameInfo& hangar);

} // namespace boosts
