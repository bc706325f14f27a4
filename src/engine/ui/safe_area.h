#pragma once

#include "engine/ui/affine.h"

namespace engine::ui {

/// What notches, rounded corners and system bars cover at the picture's edges, as shares of its height.
struct Insets {
    float top = 0;
    float bottom = 0;
};
/// Told by whoever knows the window. The canvases follow at once.
void SetInsets(const Insets& covered);

/// The rest of the picture, on the canvas.
Bounds SafeArea();

} // namespace engine::ui
