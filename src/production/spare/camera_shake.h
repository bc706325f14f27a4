#pragma once

#include "engine/scene/world.h"
#include "foundation/random/random_provider.h"

#include <glm/geometric.hpp>

namespace production {

/// Shakes its object: one jolt of so many degrees, then a trembling that fades. The launch shakes the camera
/// in a way of its own.
class CameraShake final : public engine::Component {
public:
    /// A running one gives way.
    void ShakeCamera(float seconds, float degrees)
    {
        StopShake();
        shaking = Start(Shake(seconds, degrees));
    }
    void StopShake() { shaking.Stop(); }
    bool IsShaking() const { return shaking.IsRunning(); }

private:
    engine::Routine Shake(float seconds, float degrees)
    {
        float reach = degrees;
        for (float rest = 1; rest > 0;) {
            const glm::vec3 turn = WithinSphere() * reach;
            Owner().SetAngles({turn.x, turn.y, 0});
            reach = degrees * seconds * rest / 100; // the longer it lasts, the stronger it is
            rest -= static_cast<float>(engine::World::Current().Time().Delta()) / seconds;
            co_await engine::NextFrame;
        }
    }
    static glm::vec3 WithinSphere()
    {
        glm::vec3 point;
        do {
            point = foundation::RandomUtils::Range(glm::vec3(-1), glm::vec3(1));
        } while (glm::dot(point, point) > 1);
        return point;
    }

    engine::RoutineHandle shaking;
};

} // namespace production
