#pragma once

#include "engine/base/date_time.h"

#include <string>

namespace ui {

/// In the player's own time, to the minute, and as his language writes it.
std::string SaveDate(engine::DateTime time);

} // namespace ui
