#include "foundation/object/rect_extensions.h"

#include <glm/common.hpp>

namespace foundation {

glm::vec2 RandomRange(glm::vec2 min, glm::vec2 max, IRandomProvider& random)
{
    const float x = random.Range(min.x, max.x);
    return {x, random.Range(min.y, max.y)};
}

glm::vec2 GetRandomAnchoredPosition(const engine::ui::Rect& rect, glm::vec2 margin, IRandomProvider& random)
{
    const glm::vec2 reach = glm::max(rect.Size() * 0.5f - margin, glm::vec2(0));
    return RandomRange(-reach, reach, random);
}

} // namespace foundation
