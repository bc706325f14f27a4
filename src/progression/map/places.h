#pragma once

#include "core/types/hangar_id.h"

namespace economy {
class BalanceDatabase;
struct HangarBalance;
} // namespace economy

namespace progression {

/// How the player stands to a place of the map. He owns the new and the unlocked ones.
enum class HangarState {
    Hidden,
    Locked, ///< the next one, for sale or soon to be
    New,    ///< never visited
    Unlocked
};

/// The tables that the map is made by, in their order along the path.
const economy::BalanceDatabase& Places();

HangarState StateOf(core::HangarId hangar);
/// The first one on the path that he doesn't own; `HangarId::Invalid` once all are his.
core::HangarId NextPlace();

/// How many rockets the player still has to launch before the place is sold; 0 once it is.
int RocketsUntilSale(const economy::HangarBalance& place);
/// Whether he can buy it now: it is sold, not his yet, and he has its whole price.
bool CanBuy(core::HangarId hangar);

} // namespace progression
