#pragma once

#include "engine/ui/rect.h"
#include "foundation/random/random_provider.h"

namespace foundation {

/// How far a rectangle reaches from its pivot.
struct RectRelativeExtents {
    float Upper;
    float Lower;
    float Right;
    float Left;
};

/// In the element's own units, or as large as it appears on the canvas.
RectRelativeExtents GetRelativeExtents(const engine::ui::Rect& rect, bool localPosition);

/// A point inside, counted from the lower left corner.
glm::vec2 GetRandomLocalPosition(const engine::ui::Rect& rect,
                                 IRandomProvider& random = RandomProvider::Instance());
/// The position that puts an element with its anchor in the middle somewhere inside. The margin keeps the
/// element itself inside too.
glm::vec2 GetRandomAnchoredPosition(const engine::ui::Rect& rect, glm::vec2 margin = {},
                                    IRandomProvider& random = RandomProvider::Instance());

} // namespace foundation
