#pragma once

#include "engine/render/camera.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "production/camera/smooth_damp.h"

#include <glm/gtc/quaternion.hpp>

namespace production {

/// Lets the camera beside it float between two places, for scenes that are filmed.
class LiveSmoothCamera : public engine::Component {
public:
    engine::Ref<engine::Object> targetA;
    engine::Ref<engine::Object> targetB;
    float fovA = 45;
    float fovB = 45;
    float smoothTime = 1;
    float turnSpeed = 2; // share of the turn that is made in a second
    bool headsForB = false;

    void OnUpdate() override
    {
        const engine::Object* target = (headsForB ? targetB : targetA).Get();
        auto* camera = Owner().Get<engine::Camera>();
        if (!target || !camera) {
            return;
        }
        const auto seconds = static_cast<float>(engine::World::Current().Time().Delta());
        Owner().SetPosition(
            SmoothDamp(Owner().Position(), target->Position(), velocity, smoothTime, seconds));
        Owner().SetRotation(
            glm::slerp(Owner().Rotation(), target->Rotation(), std::min(1.0f, turnSpeed * seconds)));
        camera->fieldOfView =
            SmoothDamp(camera->fieldOfView, headsForB ? fovB : fovA, fovVelocity, smoothTime, seconds);
    }

private:
    glm::vec3 velocity{0};
    float fovVelocity = 0;
};

} // namespace production
