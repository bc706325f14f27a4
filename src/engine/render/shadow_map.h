#pragma once

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>

namespace engine {

class Camera;
struct DirectionalLight;

/// What the key light sees: everything further away from it lies in the shadow.
class ShadowMap {
public:
    ShadowMap();
    ~ShadowMap();
    ShadowMap(const ShadowMap&) = delete;
    ShadowMap& operator=(const ShadowMap&) = delete;

    /// Covers what the camera sees within `depth` of the plane z = 0, where the game takes place. Its pixels
    /// go by the picture's, so that its edges are as clean.
    void Aim(const Camera& camera, const DirectionalLight& light, float depth, const glm::ivec2& picture);
    /// From world to clip space of the light.
    const glm::mat4& ViewProjection() const { return viewProjection; }

    /// The longer side of one of its pixels in the world.
    float Pixel() const { return pixel; }

    /// Between the two, everything drawn goes into the map. The second brings the frame's target back.
    void Begin();
    void End();
    void Bind(unsigned unit) const;

private:
    void Resize(const glm::ivec2& pixels);

    glm::ivec2 size{0};
    glm::mat4 viewProjection{1};
    float pixel = 1;
    unsigned texture = 0;
    unsigned target = 0;
    int frameTarget = 0;
    int frameView[4]{};
};

} // namespace engine
