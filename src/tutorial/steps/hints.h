#pragma once

#include "tutorial/guide.h"

// Help for whoever is stuck, and words about what is new. Each waits for its moment beside the others.
namespace tutorial {

/// Without a word: the button that helps most wiggles.
engine::Routine HelpWithCoreLoop(Guide& guide);
/// Nobody waits for his first rocket with his pockets full.
engine::Routine SpendMeanwhile(Guide& guide, Guide::Condition isOver);
engine::Routine HelpWithBottleneck(Guide& guide);
engine::Routine HelpWithElevator(Guide& guide);
engine::Routine HelpWithDeliverer(Guide& guide);
engine::Routine HelpWithPayload(Guide& guide);
engine::Routine HelpWithLaunch(Guide& guide);
engine::Routine ShowFirstGems(Guide& guide);
engine::Routine ShowMoreGems(Guide& guide);
engine::Routine RemindOfBatteries(Guide& guide);

} // namespace tutorial
