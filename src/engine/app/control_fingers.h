#pragma once

#include "engine/app/control.h"

#include <functional>

namespace engine {

/// The commands that act as fingers and keys: tap, hold, drag, back, type. `step` runs one frame.
void AddFingerCommands(Control& control, std::function<void()> step);

} // namespace engine
