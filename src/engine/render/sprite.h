#pragma once

#include "engine/base/colour.h"
#include "engine/scene/component.h"

#include <glm/vec2.hpp>

#include <string>

namespace engine {

class Texture;

/// A picture in the world: lamp light, a soft shadow, a sign.
class Sprite : public Component {
public:
    Sprite() = default;
    Sprite(const std::string& picture, glm::vec2 spriteSize, const Colour& spriteTint = {});

    const Texture* picture = nullptr;
    glm::vec2 size{1};
    Colour tint;
    /// Adds its light to what is behind it instead of covering it.
    bool additive = false;
    /// Turns towards the camera; else it lies in its object's x and y.
    bool facesCamera = true;
    /// Those with the higher number are drawn later.
    int order = 0;
    bool visible = true;

    void OnEnable() override;
    void OnDisable() override;
};

} // namespace engine
