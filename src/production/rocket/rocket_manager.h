#pragma once

#include "core/types/currency_type.h"
#include "core/types/hangar_id.h"
#include "engine/scene/component.h"

#include <string>

namespace engine {
class ParticleEmitter;
}

namespace production {
class ObjectiveManager;
}

namespace production {

class Rocket;

/// The picture of what a hangar's rockets carry: its resource, or what the season sends up.
std::string PayloadPicture(core::HangarId hangar, core::ArtifactResource resource);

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
    std::string content;
};

} // namespace production
