#pragma once

#include <string>
#include <string_view>

namespace ui {

/// What a boost would add to those that run: "Now 2x, then 27x". Empty while none runs.
std::string BoostGain(float multiplier);
/// What is said of a battery that is for sale, and below it what it would add.
std::string WithBatteryGain(std::string words, std::string_view itemId);

} // namespace ui
