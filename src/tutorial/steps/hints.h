#pragma once

#include "tutorial/guide.h"

// Help for whoever is stuck, and words about what is new. Each waits for its moment beside the others.
namespace tutorial {

engine::Routine HelpWithPayload(Guide& guide);
engine::Routine HelpWithLaunch(Guide& guide);
engine::Routine ShowFirstGems(Guide& guide);
engine::Routine ShowMoreGems(Guide& guide);
engine::Routine RemindOfBatteries(Guide& guide);

} // namespace tutorial
