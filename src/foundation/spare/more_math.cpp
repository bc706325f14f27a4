/*
 * Finds the point on a line that is nearest to another point. Both functions share Project and
 * differ only in its limits, which are fractions of the line's length.
 */
#include "foundation/spare/more_math.h"

#include <limits>

namespace foundation::Mathfx {

namespace {

glm::vec3 Project(const glm::vec3& start, const glm::vec3& end, const glm::vec3& point, float min, float max)
{
    const float length = glm::length(end - start);
    // Too short to give a direction, and a length of 0 would also turn the infinite limits into
    // NaN.
    if (length < 1e-5f) {
        return start;
    }
    const glm::vec3 direction = (end - start) / length;
    // From 0 to 10 on x, the point (14,3,0) gives x = 14 without limits and 10 with the limits 0
    // and 1.
    return start + direction * std::clamp(glm::dot(point - start, direction), min * length, max * length);
}

} // namespace

glm::vec3 NearestPoint(const glm::vec3& lineStart, const glm::vec3& lineEnd, const glm::vec3& point)
{
    constexpr float anywhere = std::numeric_limits<float>::infinity();
    return Project(lineStart, lineEnd, point, -anywhere, anywhere);
}

glm::vec3 NearestPointStrict(const glm::vec3& lineStart, const glm::vec3& lineEnd, const glm::vec3& point)
{
    return Project(lineStart, lineEnd, point, 0, 1);
}

} // namespace foundation::Mathfx
