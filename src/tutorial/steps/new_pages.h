#pragma once

#include "core/types/hangar_id.h"
#include "tutorial/guide.h"

#include <string>

// What is behind the tabs and badges, and in each new place, when the player has use for it.
namespace tutorial {

engine::Routine ShowWheel(Guide& guide);
engine::Routine ShowMissions(Guide& guide);
engine::Routine ShowResearch(Guide& guide);
engine::Routine GreetInNewPlaces(Guide& guide);
/// The term of what he says there.
std::string GreetingAt(core::HangarId place);
engine::Routine ClaimSupplies(Guide& guide);
engine::Routine TeachLeader(Guide& guide);

} // namespace tutorial
