#pragma once

#include "engine/base/colour.h"
#include "engine/render/box.h"

#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <ranges>

/// Shapes of lines in the world, for whoever looks for a fault.
namespace foundation::DebugExtension {

struct Pen {
    engine::Colour colour;
    double seconds = 0; ///< one frame at least
    bool depthTest = true;
};

void DebugPoint(const glm::vec3& position, float size = 1, const Pen& pen = {});
void DebugBounds(const engine::Box& bounds, const Pen& pen = {});
/// A box around the origin of a placement.
void DebugLocalCube(const glm::mat4& placement, const glm::vec3& size, const Pen& pen = {});
/// Around the axis `up`.
void DrawCircle(const glm::vec3& position, glm::vec3 up, float radius = 1, const Pen& pen = {});
void DebugWireSphere(const glm::vec3& position, float radius = 1, const Pen& pen = {});
void DebugCylinder(const glm::vec3& start, const glm::vec3& end, float radius = 1, const Pen& pen = {});
/// Opens from its tip along the direction; the angle lies between its axis and its side, in degrees.
void DebugCone(const glm::vec3& tip, const glm::vec3& direction, float angle = 45, const Pen& pen = {});
void DebugArrow(const glm::vec3& position, const glm::vec3& direction, const Pen& pen = {});
/// Its round ends reach as far as `start` and `end`.
void DebugCapsule(const glm::vec3& start, const glm::vec3& end, float radius = 1, const Pen& pen = {});

} // namespace foundation::DebugExtension

namespace foundation::BoundsUtils {

/// The smallest box around all of them; an empty one around none.
template <std::ranges::input_range Range>
engine::Box GetAggregatedBounds(Range&& boxes)
{
    engine::Box all;
    for (const engine::Box& box : boxes) {
        all.Add(box);
    }
    return all;
}

/// Shines through everything, long enough to be looked at.
inline void DebugBounds(const engine::Box& bounds, const engine::Colour& colour)
{
    DebugExtension::DebugBounds(bounds, {.colour = colour, .seconds = 100, .depthTest = false});
}

} // namespace foundation::BoundsUtils
