/*
 * Draws wire shapes by breaking them into straight segments, which all leave through Line with the
 * colour, duration and depth test of the pen. Round shapes get their directions from Axes, which
 * turns one axis into three at right angles. The larger shapes are put together from smaller ones:
 * a sphere is three circles, an arrow a line with a cone, and a capsule a cylinder with two
 * spheres.
 */
#include "foundation/spare/debug_extension.h"

#include "engine/render/debug_lines.h"

#include <glm/geometric.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/trigonometric.hpp>

#include <cmath>

namespace foundation::DebugExtension {

namespace {

void Line(const glm::vec3& from, const glm::vec3& to, const Pen& pen)
{
    engine::DebugLines::Add(from, to, pen.colour, pen.seconds, pen.depthTest);
}

/// Two directions at right angles to the axis and to each other, all of length 1.
struct Axes {
    glm::vec3 up;
    glm::vec3 forward;
    glm::vec3 right;

    // The fields are set in the order of their declaration, each from those before it. A zero
    // vector has no direction to normalize, so up stands in. The helper vector must not be
    // parallel to the axis, or the cross product would be zero; hence x replaces y once the axis
    // is nearly vertical. For (0,1,0) forward becomes (0,0,-1) and right (-1,0,0).
    explicit Axes(const glm::vec3& along)
        : up(along == glm::vec3(0) ? glm::vec3(0, 1, 0) : glm::normalize(along)),
          forward(
              glm::normalize(glm::cross(up, std::abs(up.y) < .9f ? glm::vec3(0, 1, 0) : glm::vec3(1, 0, 0)))),
          right(glm::cross(up, forward))
    {
    }
};

} // namespace

void DebugPoint(const glm::vec3& position, float size, const Pen& pen)
{
    for (const glm::vec3& axis : {glm::vec3(1, 0, 0), glm::vec3(0, 1, 0), glm::vec3(0, 0, 1)}) {
        Line(position - axis * (size / 2), position + axis * (size / 2), pen);
    }
}

void DebugBounds(const engine::Box& bounds, const Pen& pen)
{
    DebugLocalCube(glm::translate(glm::mat4(1), bounds.Centre()), bounds.Size(), pen);
}

void DebugLocalCube(const glm::mat4& placement, const glm::vec3& size, const Pen& pen)
{
    // The bits 1, 2 and 4 of a corner's number choose the side on x, y and z: corner 5 lies at +x,
    // -y, +z. The fourth coordinate 1 lets the placement move the corner as well as turn it.
    const auto corner = [&](int number) {
        const glm::vec3 side(number & 1 ? .5f : -.5f, number & 2 ? .5f : -.5f, number & 4 ? .5f : -.5f);
        return glm::vec3(placement * glm::vec4(side * size, 1));
    };
    for (int from = 0; from < 8; ++from) {
        for (const int axis : {1, 2, 4}) {
            // Draws an edge only from the end whose bit is clear, so that each of the 12 edges
            // comes once.
            if ((from & axis) == 0) {
                Line(corner(from), corner(from | axis), pen);
            }
        }
    }
}

void DrawCircle(const glm::vec3& position, glm::vec3 up, float radius, const Pen& pen)
{
    const Axes axes(up);
    const auto at = [&](int degrees) {
        const float angle = glm::radians(static_cast<float>(degrees));
        return position + (axes.forward * std::cos(angle) + axes.right * std::sin(angle)) * radius;
    };
    constexpr int step = 4;
    // The last of the 90 segments ends at 360 degrees and closes the circle.
    for (int degrees = 0; degrees < 360; degrees += step) {
        Line(at(degrees), at(degrees + step), pen);
    }
}

void DebugWireSphere(const glm::vec3& position, float radius, const Pen& pen)
{
    for (const glm::vec3& axis : {glm::vec3(1, 0, 0), glm::vec3(0, 1, 0), glm::vec3(0, 0, 1)}) {
        DrawCircle(position, axis, radius, pen);
    }
}

void DebugCylinder(const glm::vec3& start, const glm::vec3& end, float radius, const Pen& pen)
{
    const Axes axes(end - start);
    DrawCircle(start, axes.up, radius, pen);
    DrawCircle(end, axes.up, radius, pen);
    for (const glm::vec3& side : {axes.forward, -axes.forward, axes.right, -axes.right}) {
        Line(start + side * radius, end + side * radius, pen);
    }
}

void DebugCone(const glm::vec3& tip, const glm::vec3& direction, float angle, const Pen& pen)
{
    const Axes axes(direction);
    // The length of the direction is the height of the cone. At 45 degrees the radius equals that
    // height, at 15 it is about 0.27 of it.
    const float radius = glm::length(direction) * std::tan(glm::radians(angle));
    const glm::vec3 base = tip + direction;
    DrawCircle(base, axes.up, radius, pen);
    for (const glm::vec3& side : {axes.forward, -axes.forward, axes.right, -axes.right}) {
        Line(tip, base + side * radius, pen);
    }
}

void DebugArrow(const glm::vec3& position, const glm::vec3& direction, const Pen& pen)
{
    Line(position, position + direction, pen);
    // The head has its tip at the arrow's end and opens backwards over 30 % of the length.
    DebugCone(position + direction, direction * -.3f, 15, pen);
}

void DebugCapsule(const glm::vec3& start, const glm::vec3& end, float radius, const Pen& pen)
{
    // Moves both centres inwards by the radius, but at most to the middle, so that they can't pass
    // each other. With a distance of 10 and radius 1 the cylinder is 8 long; with a distance of 1
    // both centres meet halfway.
    const glm::vec3 along = Axes(end - start).up * std::min(radius, glm::distance(start, end) / 2);
    DebugCylinder(start + along, end - along, radius, pen);
    DebugWireSphere(start + along, radius, pen);
    DebugWireSphere(end - along, radius, pen);
}

} // namespace foundation::DebugExtension
