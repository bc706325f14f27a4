#pragma once

#include <functional>

namespace engine {

/// Calls it as soon as the game may sound: at once, but in a page with the player's first touch.
void WhenSoundIsAllowed(std::function<void()> begin);

} // namespace engine
