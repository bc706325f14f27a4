#include "production/camera/camera_shake.h"

#include "engine/scene/object.h"

namespace production {

void CameraShake::ShakeCamera(float duration, float amount)
{
    shaking.Stop();
    Turn(amount); // one hard jolt, then a rumble
    shaking = Start([=, this]() -> engine::Routine {
        co_await engine::During{duration,
                                [=, this](float share) { Turn(amount * duration * (1 - share) / 100); }};
    });
}

void CameraShake::Turn(float amplitude)
{
    std::uniform_real_distribution<float> part(-amplitude, amplitude);
    Owner().SetAngles({part(random), part(random), 0});
}

} // namespace production
