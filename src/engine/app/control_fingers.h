#pragma once

#include "engine/app/control.h"

#include <functional>

namespace engine {

/// The commands that act as fingers and eyes: tap, hold, drag, back, tree, get. `step` runs one frame.
void AddFingerCommands(Control& control, std::function<void()> step);

} // namespace engine
