#pragma once

#include "engine/render/animator.h"

#include <string>
#include <string_view>

namespace foundation {

/// Seconds of the state now playing. Logs an error and gives 0 when there is none.
float GetClipDuration(const engine::Animator& animator, int layer = 0);

/// Plays a state from the given share of its length and ends once it has had its time.
engine::Routine PlayAndWait(engine::Ref<engine::Animator> animator, std::string stateName, int layer = 0,
                            float normalizedTime = 0);
/// Switches the animator off afterwards.
engine::Routine PlayAndDisable(engine::Ref<engine::Animator> animator, std::string stateName, int layer = 0,
                               float normalizedTime = 0);

/// Stands still at the beginning of a state, or of the one that it is in.
void ResetToFirstFrame(engine::Animator& animator, std::string_view stateName = {});

} // namespace foundation
