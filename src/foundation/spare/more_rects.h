#pragma once

#include "engine/ui/scroll_view.h"
#include "foundation/object/rect_extensions.h"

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

/// Moves the content evenly, for what scrolls beside something else that moves; ScrollTo slows down at the
/// end.
engine::Routine SmoothScrollRoutine(engine::Ref<engine::ui::ScrollView> view, glm::vec2 targetOffset,
                                    double seconds);

} // namespace foundation
