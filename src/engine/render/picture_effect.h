#pragma once

#include "engine/scene/component.h"

#include <glm/vec2.hpp>

namespace engine {

/// Changes what the camera beside it has drawn, before the next camera adds to it.
class PictureEffect : public Component {
public:
    virtual void Draw(glm::ivec2 size) = 0;
};

} // namespace engine
