#pragma once

#include "engine/render/camera.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"

#include <cmath>

namespace foundation {

/// Keeps the tiles of a pattern square on a model that fills the picture, whatever the picture's shape.
class ScrollingTextureShaderAspectFixerRenderer final : public engine::Component {
public:
    void OnCreate() override { renderer = Owner().Get<engine::ModelRenderer>(); }
    void OnEnable() override
    {
        if (renderer) {
            renderer->pictureScale.y = renderer->pictureScale.x / engine::Camera::Aspect();
        }
    }

private:
    engine::Ref<engine::ModelRenderer> renderer;
};

/// Lets the pattern of its model pass by, so many times a second.
class AnimUVOffset final : public engine::Component {
public:
    float scrollSpeed = 0.2f;

    void OnStart() override { renderer = Owner().Get<engine::ModelRenderer>(); }
    void OnPresent() override
    {
        if (renderer) {
            const double passed = engine::World::Current().Time().Time() * scrollSpeed;
            renderer->pictureOffset = {static_cast<float>(passed - std::floor(passed)), 0};
        }
    }

private:
    engine::Ref<engine::ModelRenderer> renderer;
};

} // namespace foundation
