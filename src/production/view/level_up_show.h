#pragma once

#include "core/types/workstation.h"
#include "engine/scene/component.h"

namespace engine {
class ParticleEmitter;
}

namespace production {

class BaseWorkArea;

/// Answers every level that is bought for a work area: light rises along its floor, and the crew hops.
class LevelUpShow : public engine::Component {
public:
    explicit LevelUpShow(BaseWorkArea& itsArea) : area(itsArea) {}
    void OnCreate() override;

private:
    void Play();

    engine::Ref<BaseWorkArea> area;
    engine::Ref<engine::ParticleEmitter> light;
};

} // namespace production
