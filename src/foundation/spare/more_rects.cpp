/*
 * Measures a UI rectangle around its pivot, draws a random point within its size, and scrolls a
 * view at constant speed.
 */
#include "foundation/spare/more_rects.h"

#include <glm/geometric.hpp>

namespace foundation {

RectRelativeExtents GetRelativeExtents(const engine::ui::Rect& rect, bool localPosition)
{
    glm::vec2 size = rect.Size();
    if (!localPosition) {
        const glm::mat2 turn = rect.ToCanvas().turn;
        // The length of each column is the scale along that axis; a rotation leaves it unchanged.
        // With a width of 100 and a pivot of 0.25, Left becomes 25 and Right 75.
        size *= glm::vec2(glm::length(turn[0]), glm::length(turn[1]));
    }
    const glm::vec2 below = size * rect.Place().pivot;
    const glm::vec2 above = size - below;
    return {.Upper = above.y, .Lower = below.y, .Right = above.x, .Left = below.x};
}

glm::vec2 GetRandomLocalPosition(const engine::ui::Rect& rect, IRandomProvider& random)
{
    return RandomRange({0, 0}, rect.Size(), random);
}

engine::Routine SmoothScrollRoutine(engine::Ref<engine::ui::ScrollView> view, glm::vec2 targetOffset,
                                    double seconds)
{
    // Read once, so that each step blends from the same start and the motion stays even. The view
    // must still exist here; later steps check it.
    const glm::vec2 start = view->Offset();
    co_await engine::During{seconds, [=](float share) {
                                if (view) {
                                    view->SetOffset(start + (targetOffset - start) * share);
                                }
                            }};
}

} // namespace foundation
