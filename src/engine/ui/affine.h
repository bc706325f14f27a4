#pragma once

#include <glm/mat2x2.hpp>
#include <glm/vec2.hpp>

#include <algorithm>
#include <limits>

namespace engine::ui {

/// Turns, scales and moves points of the plane. Two dimensions only: nothing done to depth can flatten it.
struct Affine {
    glm::mat2 turn{1};
    glm::vec2 move{0};

    glm::vec2 operator*(glm::vec2 point) const { return turn * point + move; }
    Affine operator*(const Affine& inner) const { return {turn * inner.turn, turn * inner.move + move}; }
    Affine Moved(glm::vec2 by) const { return {turn, turn * by + move}; }
    /// False when it squeezes everything into a line or a point.
    bool IsInvertible() const { return glm::determinant(turn) != 0; }
    Affine Inverse() const
    {
        const glm::mat2 back = glm::inverse(turn);
        return {back, -(back * move)};
    }
};

/// An upright rectangle by its corners.
struct Bounds {
    glm::vec2 min{-std::numeric_limits<float>::max()};
    glm::vec2 max{std::numeric_limits<float>::max()};

    glm::vec2 Size() const { return max - min; }
    glm::vec2 Centre() const { return (min + max) * 0.5f; }
    bool Contains(glm::vec2 point) const
    {
        return point.x >= min.x && point.x < max.x && point.y >= min.y && point.y < max.y;
    }
    bool IsEmpty() const { return min.x >= max.x || min.y >= max.y; }
    Bounds Shared(const Bounds& other) const { return {glm::max(min, other.min), glm::min(max, other.max)}; }
    Bounds Joined(const Bounds& other) const { return {glm::min(min, other.min), glm::max(max, other.max)}; }
};

/// Upright around the turned rectangle.
inline Bounds operator*(const Affine& affine, const Bounds& bounds)
{
    const glm::vec2 corner = affine * bounds.min;
    const glm::vec2 right = affine.turn[0] * bounds.Size().x;
    const glm::vec2 up = affine.turn[1] * bounds.Size().y;
    return {corner + glm::min(right, 0.0f) + glm::min(up, 0.0f),
            corner + glm::max(right, 0.0f) + glm::max(up, 0.0f)};
}

} // namespace engine::ui
