#pragma once

#include "core/currency_type.h"
#include "engine/scene/component.h"

namespace engine {
class ParticleEmitter;
}

namespace production {
class ObjectiveManager;
}

namespace production {

class Rocket;

/// Keeps the mission's rocket as far built as its goal is reached, with what it carries on its tip.
class RocketManager : public engine::Component {
public:
    /// The rocket stands on this object.
    void Setup(production::ObjectiveManager& mission, int storeys, core::ArtifactResource payload);

    production::Rocket& Rocket() const { return *rocket; }
    /// The tanks are closed.
    void StopFuelParticles();

private:
    void EvaluateConstruction(bool inProgress);
    void EvaluatePayload();
    void PlayPuff();

    production::ObjectiveManager* objectives = nullptr;
    engine::Ref<production::Rocket> rocket;
    engine::Ref<engine::ParticleEmitter> puff;
    engine::Ref<engine::ParticleEmitter> vapour;
    core::ArtifactResource content{};
};

} // namespace production
