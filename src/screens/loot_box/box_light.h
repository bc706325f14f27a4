#pragma once

#include "engine/base/colour.h"
#include "engine/render/particles.h"
#include "engine/render/sprite.h"

namespace engine {
class Animator;
}

namespace ui {

/// The light around a chest, in the colour of its worth: rays turn behind it, and once the lid is up it
/// shines out of the chest and stars fly.
class BoxLight : public engine::Component {
public:
    void Setup(engine::Animator& box, const engine::Colour& colour);

private:
    engine::Routine Flash();

    engine::Ref<engine::Sprite> inside;
    engine::Ref<engine::Sprite> above;
    engine::Ref<engine::ParticleEmitter> stars;
    engine::RoutineHandle flashing;
};

} // namespace ui
