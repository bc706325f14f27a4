#pragma once

#include <functional>
#include <vector>

namespace ui {

class PersistentUI;

/// They put the game's shared screens into the HUD, all of them closed; in this order.
std::vector<std::function<void()>> ScreenMakers(PersistentUI& hud);

} // namespace ui
