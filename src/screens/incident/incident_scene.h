#pragma once

#include "boosts/incidents/incident.h"
#include "production/view/world_clickable.h"
#include "screens/incident/incident_crew.h"

#include <glm/vec3.hpp>

#include <optional>
#include <vector>

namespace engine {
class ModelRenderer;
class ParticleEmitter;
} // namespace engine

namespace ui {

/// What an incident makes of a work area: its people, its light, and whatever burns, sparks or floats there.
/// It calms down as the player helps, who may tap anywhere in it. The work goes on once it is gone.
class IncidentScene : public production::WorldClickable {
public:
    static IncidentScene& Make(production::BaseWorkArea& area,
                               std::shared_ptr<const boosts::Incident> incident);

    /// Shows what a tap has done, where the finger was, or somewhere in the room.
    void ShowHelp();
    /// The trouble vanishes, and everybody is glad.
    void End();

    void OnTap(engine::input::Touch& touch) override;
    void OnPresent() override;
    void OnDisable() override;

private:
    void Setup(production::BaseWorkArea& blocked, std::shared_ptr<const boosts::Incident> what);
    void Quieten(float calm);

    engine::Ref<production::BaseWorkArea> area;
    std::shared_ptr<const boosts::Incident> incident;
    std::optional<IncidentCrew> crew;
    engine::Ref<engine::ModelRenderer> model;
    std::vector<engine::Ref<engine::ParticleEmitter>> clouds;
    engine::Ref<engine::ParticleEmitter> help;
    std::optional<glm::vec3> finger; // during a tap
    float strength = 0;              // of the light
    double seen = 0;                 // the last time that somebody looked
    bool isOver = false;
};

} // namespace ui
