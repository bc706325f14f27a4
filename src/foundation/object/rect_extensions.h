#pragma once

#include "engine/ui/rect.h"
#include "foundation/random/random_provider.h"

namespace foundation {

/// Each part of the vector on its own, both ends included.
glm::vec2 RandomRange(glm::vec2 min, glm::vec2 max, IRandomProvider& random = RandomProvider::Instance());

/// The position that puts an element with its anchor in the middle somewhere inside. The margin keeps the
/// element itself inside too.
glm::vec2 GetRandomAnchoredPosition(const engine::ui::Rect& rect, glm::vec2 margin = {},
                                    IRandomProvider& random = RandomProvider::Instance());

} // namespace foundation
