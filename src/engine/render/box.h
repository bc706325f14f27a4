#pragma once

#include <glm/common.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <limits>

namespace engine {

/// A box along the axes. One without points is empty.
struct Box {
    glm::vec3 low{std::numeric_limits<float>::max()};
    glm::vec3 high{std::numeric_limits<float>::lowest()};

    bool IsEmpty() const { return low.x > high.x; }
    glm::vec3 Centre() const { return (low + high) * .5f; }
    glm::vec3 Size() const { return IsEmpty() ? glm::vec3(0) : high - low; }

    void Add(const glm::vec3& point)
    {
        low = glm::min(low, point);
        high = glm::max(high, point);
    }
    void Add(const Box& other)
    {
        low = glm::min(low, other.low);
        high = glm::max(high, other.high);
    }
    /// The box around this one after it was moved and turned.
    Box Placed(const glm::mat4& matrix) const
    {
        if (IsEmpty()) {
            return {};
        }
        const glm::vec3 half = Size() * .5f;
        const glm::vec3 middle(matrix * glm::vec4(Centre(), 1));
        const glm::vec3 reach = glm::abs(glm::vec3(matrix[0])) * half.x +
                                glm::abs(glm::vec3(matrix[1])) * half.y +
                                glm::abs(glm::vec3(matrix[2])) * half.z;
        return {middle - reach, middle + reach};
    }
};

} // namespace engine
