#pragma once

#include "engine/animation/animator.h"

#include <string>

namespace foundation {

/// Seconds of the state now playing. Logs an error and gives 0 when there is none.
float GetClipDuration(const engine::Animator& animator, int layer = 0);

/// Plays a state from the given share of its length and ends once it has had its time.
engine::Routine PlayAndWait(engine::Ref<engine::Animator> animator, std::string stateName, int layer = 0,
                            float normalizedTime = 0);
/// Switches the animator off afterwards.
engine::Routine PlayAndDisable(engine::Ref<engine::Animator> animator, std::string stateName, int layer = 0,
                               float normalizedTime = 0);

} // namespace foundation
