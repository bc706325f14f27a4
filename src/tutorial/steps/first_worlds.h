#pragma once

#include "tutorial/guide.h"

// From the first leader to the second hangar.
namespace tutorial {

engine::Routine MeetLeader(Guide& guide);
engine::Routine PromiseMore(Guide& guide);
engine::Routine UseBattery(Guide& guide);
engine::Routine OpenSecondHangar(Guide& guide);

} // namespace tutorial
