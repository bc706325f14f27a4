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

glm::vec2 GetRandomLocalPosition(const engine::ui::Rect& rect, IRandomProvider& random)
{
    const glm::vec2 size = rect.Size();
    const float x = random.Range(0.0f, size.x);
    return {x, random.Range(0.0f, size.y)};
}

glm::vec2 GetRandomAnchoredPosition(const engine::ui::Rect& rect, glm::vec2 margin, IRandomProvider& random)
{
    const glm::vec2 reach = glm::max(rect.Size() * 0.5f - margin, glm::vec2(0));
    const float x = random.Range(-reach.x, reach.x);
    return {x, random.Range(-reach.y, reach.y)};
}

} // namespace foundation
