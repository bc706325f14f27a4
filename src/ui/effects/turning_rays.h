#pragma once

#include "engine/base/colour.h"
#include "engine/scene/component.h"

#include <glm/vec3.hpp>

namespace ui {

/// Light that turns behind what is shown in a scene of its own.
class TurningRays : public engine::Component {
public:
    TurningRays(const glm::vec3& itsPlace, const engine::Colour& itsTint) : place(itsPlace), tint(itsTint) {}

    void OnCreate() override;
    void OnPresent() override;

private:
    glm::vec3 place;
    engine::Colour tint;
    engine::Ref<engine::Object> rays;
};

} // namespace ui
