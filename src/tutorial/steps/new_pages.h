#pragma once

#include "tutorial/guide.h"

// What is behind the tabs and badges, when the player has use for it.
namespace tutorial {

engine::Routine ShowWheel(Guide& guide);
engine::Routine ShowMissions(Guide& guide);
engine::Routine ShowResearch(Guide& guide);
engine::Routine TellOfNewResearch(Guide& guide);
engine::Routine ClaimSupplies(Guide& guide);
engine::Routine TeachLeader(Guide& guide);

} // namespace tutorial
