#pragma once

namespace game {

/// Shows the letters of a migration, from now on.
void PresentLetters();

} // namespace game
