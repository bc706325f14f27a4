#pragma once

#include "engine/base/date_time.h"

namespace engine {

/// The calendar of the running world, which a test or a command may have set; the system's where there is no
/// world.
DateTime UtcNow();
DateTime LocalNow();

/// Saved moments may be a wrong clock's. One that is past by its meaning and yet to come becomes now; one
/// that is awaited is never farther away than it can be.
TimeSpan TimeSince(DateTime& past);
TimeSpan TimeUntil(DateTime& awaited, TimeSpan longest);

/// Seconds of the world's clock that also pass while the game is slowed down, stopped or away.
double RealNow();

} // namespace engine
