#pragma once

#include "engine/routine/routine.h"

namespace foundation {

/// The waits that everybody uses. Seconds are game time.
namespace Yielder {

inline constexpr engine::Seconds Instant{0};
inline constexpr engine::Seconds WaitHalfSecond{0.5};
inline constexpr engine::Seconds WaitOneSecond{1};
/// How long a change of scene takes to fade, one way.
inline constexpr engine::Seconds WaitTransitionTime{0.2};
inline constexpr engine::EndOfFrame WaitEndOfFrame{};
/// Nothing moves in steps of its own here: every frame is one.
inline constexpr engine::Frames WaitForFixedUpdate{1};

/// Unlike engine::Seconds it takes no frame when there is nothing to wait for.
engine::Routine Wait(double seconds);
engine::Routine WaitFrames(int frames);

} // namespace Yielder

} // namespace foundation
