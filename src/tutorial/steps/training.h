#pragma once

#include "tutorial/guide.h"

// Help for whoever doesn't find out which crew to train next. Each waits for its moment beside the others.
namespace tutorial {

/// Without a word: the button that helps most wiggles.
engine::Routine HelpWithCoreLoop(Guide& guide);
/// Nobody waits for his first rocket with his pockets full.
engine::Routine SpendMeanwhile(Guide& guide, Guide::Condition isOver);
engine::Routine HelpWithBottleneck(Guide& guide);
engine::Routine HelpWithElevator(Guide& guide);
engine::Routine HelpWithDeliverer(Guide& guide);

} // namespace tutorial
