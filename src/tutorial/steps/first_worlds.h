#pragma once

#include "tutorial/guide.h"

// From the first leader to the second hangar.
namespace tutorial {

engine::Routine MarvelAtChest(Guide& guide);
engine::Routine MeetLeader(Guide& guide);
engine::Routine PromiseMore(Guide& guide);
engine::Routine MarvelAtBattery(Guide& guide);
engine::Routine UseBattery(Guide& guide);
engine::Routine MarvelAtPrizes(Guide& guide);
engine::Routine OpenSecondHangar(Guide& guide);

} // namespace tutorial
