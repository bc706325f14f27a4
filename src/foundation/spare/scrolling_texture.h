#pragma once

#include "engine/render/camera.h"
#include "engine/render/model_renderer.h"
#include "engine/scene/object.h"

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

} // namespace foundation
