#pragma once

#include "engine/render/camera.h"
#include "engine/scene/object.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"

#include <functional>
#include <optional>
#include <string>

namespace ui {

/// Something in the world that a marker leads to. It is gone when its reference pivot is.
struct NotifiableActor {
    engine::Ref<engine::Object> referencePivot;
    engine::Ref<engine::Object> lowerPivot{}; ///< what is seen first when it comes from above; may be missing
    engine::Ref<engine::Object> upperPivot{};
};

/// Shows at the edge of the free part of the screen where something beyond it can be found. Ends with what it
/// leads to, or when it is destroyed.
class ActorIndicatorUI : public engine::ui::Part {
public:
    static ActorIndicatorUI& Make(NotifiableActor actor, engine::Camera& camera, const std::string& portrait,
                                  std::function<void()> onClick);

    /// Units of the canvas; without them the header's and the footer's edges.
    std::optional<float> customScreenTop;
    std::optional<float> customScreenBottom;

    void Bind(engine::ui::Parts& parts);
    void OnUpdate() override;
    void OnPresent() override;

private:
    glm::vec2 TargetPoint(bool& isAbove) const;

    NotifiableActor target;
    engine::Ref<engine::Camera> view;
    bool isInHangar = false;
    engine::Ref<engine::Object> launchRewards; // stay free as well
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Button> button;
    engine::Ref<engine::Object> lowerTail;
    engine::Ref<engine::Object> upperTail;
};

} // namespace ui
