#pragma once

namespace production {

/// From the way to the pad until the next mission stands there and the player has taken what the rocket
/// brought.
bool IsLaunching();

} // namespace production
