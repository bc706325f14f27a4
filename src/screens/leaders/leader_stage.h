#pragma once

#include "core/types/hangar_id.h"
#include "engine/render/animator.h"
#include "engine/render/camera.h"
#include "engine/render/model_renderer.h"
#include "engine/render/sprite.h"
#include "engine/scene/object.h"
#include "engine/ui/rect.h"

#include <string_view>

namespace production {
class SuperWorkerView;
}

namespace ui {

/// A leader, large and alive, before the place where he works. The screen above leaves an element free for
/// him: he stands on its lower edge, as tall as that.
class LeaderStage : public engine::Component {
public:
    void OnAttach() override;
    void OnPresent() override;

    void ShowPlace(core::HangarId hangar);
    /// None leaves the place empty. He comes in with a gesture.
    void ShowLeader(const production::SuperWorkerView* leader, engine::ui::Rect& element);
    /// One of his clips, once.
    void Play(std::string_view clip);
    /// He dances in golden light and confetti.
    void Celebrate();
    engine::Camera& Camera() const { return *camera; }

private:
    void AddParticles(const char* effect, const glm::vec3& at, float size);
    engine::Sprite& AddLight(const char* picture, float size, const engine::Colour& tint);

    engine::Ref<engine::Camera> camera;
    engine::Ref<engine::Sprite> backdrop;
    engine::Ref<engine::Sprite> rays;
    engine::Ref<engine::Sprite> glow;
    engine::Ref<engine::ModelRenderer> figure;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::ui::Rect> place;
};

} // namespace ui
