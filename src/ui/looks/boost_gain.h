#pragma once

#include <string>

namespace ui {

/// What a boost would add to those that run: "Now 2x, then 27x". Empty while none runs.
std::string BoostGain(float multiplier);

} // namespace ui
