#pragma once

namespace ui {

class PersistentUI;

/// Puts the game's shared screens into the HUD, all of them closed.
void MakeScreens(PersistentUI& hud);

} // namespace ui
