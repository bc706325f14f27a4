#pragma once

#include "core/currency_type.h"
#include "engine/scene/component.h"

namespace progression {
class ObjectiveManager;
}

namespace production {

class Rocket;

// Keeps the mission's rocket as far built as its goal is reached, with what it carries on its tip.
class RocketManager : public engine::Component {
public:
    // The rocket stands on this object.
    void Setup(progression::ObjectiveManager& mission, int storeys, core::ArtifactResource payload);

    production::Rocket& Rocket() const { return *rocket; }

private:
    void EvaluateConstruction(bool inProgress);
    void EvaluatePayload();

    progression::ObjectiveManager* objectives = nullptr;
    engine::Ref<production::Rocket> rocket;
    core::ArtifactResource content{};
};

} // namespace production
