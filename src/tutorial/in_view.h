#pragma once

#include "engine/ui/affine.h"

#include <vector>

namespace tutorial {

/// What the player had better see while Orrin speaks, where it lies on the canvas: prices that he saves for,
/// and the things that are spoken of.
std::vector<engine::ui::Bounds> WorthSeeing();

} // namespace tutorial
