#pragma once

#include "engine/base/colour.h"
#include "engine/scene/component.h"

#include <vector>

namespace engine {

/// Light from far away: where it heads and how much of each colour it brings.
struct DirectionalLight {
    glm::vec3 heading{0, -1, 0};
    glm::vec3 light{1};
};

/// Hides what is far in one colour.
struct Fog {
    bool enabled = false;
    Colour colour;
    float start = 30;
    float end = 300;
};

/// The background: colours by their height in the picture, 0 at the bottom edge and 1 at the top.
struct Sky {
    struct Step {
        float height;
        Colour colour;
    };
    std::vector<Step> steps;
    int stars = 0;
};

/// Light, fog and sky of a scene. A camera uses the one of its own scene.
class Environment : public Component {
public:
    Environment();

    /// Warm, from the upper left and behind the viewer.
    DirectionalLight key;
    /// Cool, from behind on the right: draws an edge of light around everything.
    DirectionalLight rim;
    /// Light from all around, for faces that look up and that look down.
    glm::vec3 fromAbove;
    glm::vec3 fromBelow;
    /// The key light casts shadows on what lies within this distance of the plane z = 0; 0 for none.
    float shadowDepth = 5;
    Fog fog;
    Sky sky;
};

} // namespace engine
