#pragma once

#include "engine/ui/scroll_view.h"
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

/// Each part of the vector on its own, both ends included.
glm::vec2 RandomRange(glm::vec2 min, glm::vec2 max, IRandomProvider& random = RandomProvider::Instance());

/// A point inside, counted from the lower left corner.
glm::vec2 GetRandomLocalPosition(const engine::ui::Rect& rect,
                                 IRandomProvider& random = RandomProvider::Instance());
/// The position that puts an element with its anchor in the middle somewhere inside. The margin keeps the
/// element itself inside too.
glm::vec2 GetRandomAnchoredPosition(const engine::ui::Rect& rect, glm::vec2 margin = {},
                                    IRandomProvider& random = RandomProvider::Instance());

/// Moves the content evenly, for what scrolls beside something else that moves; ScrollTo slows down at the
/// end.
engine::Routine SmoothScrollRoutine(engine::Ref<engine::ui::ScrollView> view, glm::vec2 targetOffset,
                                    double seconds);

} // namespace foundation
