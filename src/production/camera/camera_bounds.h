#pragma once

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/vec2.hpp>

#include <algorithm>

namespace production {

/// An area that a camera may move in: a rectangle, or the circle that is as large as its longer side.
struct CameraBounds {
    glm::vec2 min{0};
    glm::vec2 max{0};
    bool isCircle = false;

    glm::vec2 Center() const { return (min + max) * 0.5f; }
    float Radius() const { return std::max(max.x - min.x, max.y - min.y) / 2; }

    bool Contains(glm::vec2 place) const { return Clamp(place) == place; }
    glm::vec2 Clamp(glm::vec2 place) const
    {
        if (!isCircle) {
            return glm::clamp(place, min, max);
        }
        const glm::vec2 way = place - Center();
        const float distance = glm::length(way);
        return distance <= Radius() ? place : Center() + way * (Radius() / distance);
    }
    /// Moves the lower and the upper end towards each other; they meet in the middle.
    void Narrow(float by)
    {
        const float middle = Center().y;
        min.y = std::min(min.y + by, middle);
        max.y = std::max(max.y - by, middle);
    }
};

/// Where the camera comes to rest, and how far it can be pulled.
struct CameraAreas {
    CameraBounds safe;
    CameraBounds clamp;
};

} // namespace production
