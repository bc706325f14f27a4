#pragma once

#include "engine/base/colour.h"
#include "engine/scene/component.h"

#include <glm/vec2.hpp>

#include <string>

namespace ui {

/// Small pictures that fly apart from a point, fall a little and vanish.
struct Burst {
    std::string picture = "particles/star";
    engine::Colour tint;
    int count = 8;
    float size = 56;
    float start = 0; ///< how far from the point they begin
    float distance = 220;
    double seconds = 0.5;
};

/// From a point of the canvas. They belong to the host's object and end with it.
void Throw(engine::Component& host, glm::vec2 from, const Burst& burst);

} // namespace ui
