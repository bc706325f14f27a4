#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"

#include <random>

namespace production {

// Turns its object to and fro, less and less. It only serves the eye.
class CameraShake : public engine::Component {
public:
    // Begins with `amount` degrees.
    void ShakeCamera(float duration, float amount);
    void StopShake() { shaking.Stop(); }

private:
    void Turn(float amplitude);

    engine::RoutineHandle shaking;
    std::minstd_rand random;
};

} // namespace production
