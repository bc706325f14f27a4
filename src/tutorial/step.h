#pragma once

#include "core/save/tutorial_models.h"
#include "engine/routine/routine.h"

#include <span>

namespace tutorial {

class Guide;

/// One thing that the player is told or shown. Its routine ends when that is done.
///
/// Every mission starts it anew until then, and so does every start of the game. A step therefore asks the
/// game what there is left to do, and saves a substep only for what nothing else remembers. Whatever it
/// locks, hides or shows is kept in the routine's own variables, and ends with them.
struct Step {
    core::TutorialStepId id;
    int rockets; ///< launched before it begins
    engine::Routine (*play)(Guide& guide);
    /// Played from the mission before, over the prizes and the chest that the last of those launches brings.
    engine::Routine (*overChest)(Guide& guide) = nullptr;
};

/// How much of the rocket stands before he comes with a new page.
inline constexpr float RocketBeforeNews = 0.3f;

/// One after the other; saves count them, so their order stays.
std::span<const Step> MainSteps();
/// Side by side.
std::span<const Step> DynamicSteps();

} // namespace tutorial
