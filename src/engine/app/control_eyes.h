#pragma once

#include "engine/app/control.h"

namespace engine {

/// The commands that tell what a player sees, and where he could touch it: tree, get.
void AddEyeCommands(Control& control);

} // namespace engine
