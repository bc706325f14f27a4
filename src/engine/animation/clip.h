#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <span>
#include <string>
#include <vector>

namespace engine {

/// Where a node stands in its parent.
struct Placement {
    glm::vec3 position{0};
    glm::quat rotation{1, 0, 0, 0};
    glm::vec3 scale{1};

    glm::mat4 Matrix() const;
};

Placement Mix(const Placement& a, const Placement& b, float share);

/// Moves of a model's nodes over time.
struct Clip {
    template <typename T>
    struct Track {
        int node;
        std::vector<float> times;
        std::vector<T> values;
    };

    std::string name;
    float length = 0;
    std::vector<Track<glm::vec3>> positions;
    std::vector<Track<glm::quat>> rotations;
    std::vector<Track<glm::vec3>> scales;

    /// Writes the placements of the nodes that it moves; the others stay.
    void Sample(float time, std::span<Placement> pose) const;
};

} // namespace engine
