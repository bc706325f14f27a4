#pragma once

#include "engine/animation/easing.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <array>

namespace ui {

/// Turns its object about its own axes all the time.
class AutoRotate : public engine::Component {
public:
    float speed = 20; // degrees a second
    bool rotateX = false;
    bool rotateY = false;
    bool rotateZ = true;

    void OnUpdate() override
    {
        const float turn = -speed * static_cast<float>(engine::World::Current().Time().Delta());
        const glm::vec3 angles = turn * glm::vec3(rotateX, rotateY, rotateZ);
        Owner().SetRotation(Owner().Rotation() * glm::quat(glm::radians(angles)));
    }
};

/// Turns it as curves over the time say; an axis without one stays.
class AdvancedAutoRotate : public engine::Component {
public:
    float speed = 20; // degrees for a curve's 1
    std::array<engine::Easing, 3> curves{};

    void OnUpdate() override
    {
        const auto now = static_cast<float>(engine::World::Current().Time().Time());
        for (int axis = 0; axis < 3; ++axis) {
            if (const engine::Easing curve = curves[static_cast<std::size_t>(axis)]) {
                rotation[axis] = speed * curve(now);
            }
        }
        Owner().SetAngles(rotation);
    }

private:
    glm::vec3 rotation{0};
};

} // namespace ui
