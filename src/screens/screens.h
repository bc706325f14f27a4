#pragma once

#include "engine/routine/routine.h"

#include <functional>
#include <vector>

namespace ui {

class PersistentUI;

/// They put the game's shared screens into the HUD, all of them closed; in this order.
std::vector<std::function<void()>> ScreenMakers(PersistentUI& hud);

/// Prepares in quiet moments what the player hasn't opened yet, so that it opens at once.
engine::Routine PrepareScreens(PersistentUI& hud);

} // namespace ui
