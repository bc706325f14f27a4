#pragma once

#include "engine/scene/component.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <optional>

namespace engine::input {

/// A line from the eye into the world; its points are `from + t * along`.
struct Ray {
    glm::vec3 from;
    glm::vec3 along;
};

/// A box, in its object's own space, where a thing in the world can be touched.
class Collider : public Component {
public:
    glm::vec3 centre{0};
    glm::vec3 size{1};

    static void Describe(auto& self, auto& fields)
    {
        fields("centre", self.centre);
        fields("size", self.size);
    }

    void OnEnable() override;
    void OnDisable() override;

    /// How far along the ray the box begins.
    std::optional<float> Hit(const Ray& ray) const;

    /// The nearest thing under a point of the interface's canvas, in the cameras that see it.
    static Object* Pick(glm::vec2 onCanvas);
};

} // namespace engine::input
