#pragma once

#include <string>
#include <string_view>

namespace ui {

/// What the player has to know about a battery: "5x for 2h".
std::string BatteryStrength(std::string_view itemId);

} // namespace ui
