#pragma once

#include "engine/scene/component.h"

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <cstdint>

namespace engine {

/// Looks along its object's z axis. Cameras draw over each other in their order.
class Camera : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;

    /// Upright angle of view, in degrees.
    float fieldOfView = 45;
    float nearest = 1;
    float farthest = 600;
    /// Draws what shares a layer with it; an empty mask draws nothing at all.
    std::uint32_t mask = ~0u;
    int order = 0;
    /// Off for a camera that adds to the picture of the one before.
    bool drawsSky = true;

    /// A place in the picture: x and y from 0 to 1, from the lower left corner, and how far it lies in front
    /// of the camera. Behind the camera x and y mean nothing.
    struct PicturePoint {
        glm::vec2 at;
        float depth;
        bool IsBehind() const { return depth <= 0; }
    };
    PicturePoint ToPicture(const glm::vec3& world) const;
    /// The place seen at a point of the picture, at that depth.
    glm::vec3 ToWorld(glm::vec2 at, float depth) const;

    glm::mat4 View() const;
    glm::mat4 Projection() const;

    /// The camera that the player looks through: the chosen one, else the one that draws first, or nothing.
    static Camera* Main();
    static void SetMain(Camera* chosen);
    /// Width by height of the picture, for all cameras.
    static void SetAspect(float widthByHeight);
    static float Aspect();
};

} // namespace engine
