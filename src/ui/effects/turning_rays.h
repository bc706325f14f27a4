#pragma once

#include "engine/scene/component.h"

#include <glm/vec3.hpp>

namespace ui {

/// Light that turns behind what is shown in a scene of its own.
class TurningRays : public engine::Component {
public:
    explicit TurningRays(const glm::vec3& place) : place(place) {}

    void OnCreate() override;
    void OnPresent() override;

private:
    glm::vec3 place;
    engine::Ref<engine::Object> rays;
};

} // namespace ui
