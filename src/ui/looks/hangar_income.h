#pragma once

#include "progression/map/hangar_preview.h"

#include <string>

namespace ui {

/// What a hangar earns while the player is there: "13.5/s", or that he has to help first.
std::string HangarIncome(const progression::HangarPreview& hangar);

} // namespace ui
