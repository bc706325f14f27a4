#pragma once

#include "core/types/currency_type.h"
#include "core/types/hangar_id.h"
#include "economy/items/inventory.h"

#include <string>

namespace core {
class GameInfo;
}

namespace production {

/// What a launched rocket brings its player.
struct MissionPay {
    int launch = 0;    // the how-manieth rocket of the whole game it was
    std::string chest; // its item id; empty where there is none
    core::ArtifactResource resource{};
    int resourceAmount = 0;
    int credits = 0; // in hard currency: what was caught in flight, or the least that a launch brings
};

/// How many supplies the rocket that is being built brings home.
int SuppliesOf(const core::GameInfo& hangar);

/// When the rocket leaves the tower. The chest and the resources are the player's from then on, and he is
/// shown his pay until he has taken it, also after a restart.
void PayForLaunch(const core::GameInfo& hangar);
/// Credits that he catches in flight are his at once.
void PayInFlight(int credits, const economy::SourcePosition& place);
bool HasPayToTake();

/// The pay of the mission that is at its end here, or else of the one before: after a restart the next one
/// stands there already.
MissionPay LatestPay(const core::GameInfo& hangar);
/// The player has seen it: the credits are topped up. Gives the chest to be opened, or none.
economy::ItemReference TakePay(const MissionPay& pay);

} // namespace production
