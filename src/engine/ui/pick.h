#pragma once

#include "engine/scene/object.h"

#include <glm/vec2.hpp>

#include <limits>

namespace engine::ui {

/// The uppermost element that catches touches at a point of the screen's canvas; on request only of those
/// below a canvas's order.
Object* PickElement(glm::vec2 onCanvas, int below = std::numeric_limits<int>::max());
/// That element, or else the panel or thing in the world which lies there.
Object* Pick(glm::vec2 onCanvas);

/// Whether an element hangs in the world, where a finger that scrolls passes over it.
bool IsOnPanel(const Object& element);

} // namespace engine::ui
