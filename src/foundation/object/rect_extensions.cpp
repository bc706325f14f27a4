#include "foundation/object/rect_extensions.h"

#include <glm/geometric.hpp>

namespace foundation {

RectRelativeExtents GetRelativeExtents(const engine::ui::Rect& rect, bool localPosition)
{
    glm::vec2 size = rect.Size();
    if (!localPosition) {
        const glm::mat2 turn = rect.ToCanvas().turn;
        size *= glm::vec2(glm::length(turn[0]), glm::length(turn[1]));
    }
    const glm::vec2 below = size * rect.Place().pivot;
    const glm::vec2 above = size - below;
    return {.Upper = above.y, .Lower = below.y, .Right = above.x, .Left = below.x};
}

glm::vec2 RandomRange(glm::vec2 min, glm::vec2 max, IRandomProvider& random)
{
    const float x = random.Range(min.x, max.x);
    return {x, random.Range(min.y, max.y)};
}

glm::vec2 GetRandomLocalPosition(const engine::ui::Rect& rect, IRandomProvider& random)
{
    return RandomRange({0, 0}, rect.Size(), random);
}

glm::vec2 GetRandomAnchoredPosition(const engine::ui::Rect& rect, glm::vec2 margin, IRandomProvider& random)
{
    const glm::vec2 reach = glm::max(rect.Size() * 0.5f - margin, glm::vec2(0));
    return RandomRange(-reach, reach, random);
}

engine::Routine SmoothScrollRoutine(engine::Ref<engine::ui::ScrollView> view, glm::vec2 targetOffset,
                                    double seconds)
{
    const glm::vec2 start = view->Offset();
    co_await engine::During{seconds, [=](float share) {
                                if (view) {
                                    view->SetOffset(start + (targetOffset - start) * share);
                                }
                            }};
}

} // namespace foundation
