#pragma once

#include "engine/base/date_time.h"

namespace engine {

/// The calendar of the running world, which a test or a command may have set; the system's where there is no
/// world.
DateTime UtcNow();
DateTime LocalNow();

} // namespace engine
