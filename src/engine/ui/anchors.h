#pragma once

#include "engine/base/event.h"
#include "engine/render/camera.h"
#include "engine/ui/rect.h"

#include <glm/vec3.hpp>

namespace engine::ui {

/// Keeps its element over a point of the world, and out of the way while that isn't on the screen.
class WorldSpaceAnchor : public Part {
public:
    /// True: the element has left the screen.
    Event<bool> OnOutOfScreenBounds;

    /// Added to the pivot's place, in the world.
    glm::vec3 offset{0};
    /// The edges of the screen that hide it.
    bool verticalCull = true;
    bool horizontalCull = false;
    /// Kept free at the screen's upper edge: there the element stops, though its pivot goes on.
    float headroom = 0;
    /// The first camera, unless another one is set.
    Ref<Camera> camera;

    static void Describe(auto& self, auto& fields)
    {
        fields("offset", self.offset);
        fields("verticalCull", self.verticalCull);
        fields("horizontalCull", self.horizontalCull);
        fields("headroom", self.headroom);
        fields("dynamic", self.dynamic);
    }

    /// Without a pivot the element is destroyed.
    void SetPivot(Object* to);
    void RemovePivot() { SetPivot(nullptr); }
    /// A dynamic pivot is followed as it moves; else its place is kept as it was when it was set.
    bool IsDynamicPivot() const { return dynamic; }
    void SetDynamicPivot(bool to);
    bool IsOutOfBounds() const { return outOfBounds; }
    void FollowPivot();

    void OnEnable() override;
    void OnPresent() override { FollowPivot(); }

private:
    bool IsOutOfBounds(glm::vec2 centre) const;

    Ref<Object> pivot;
    glm::vec3 staticPosition{0};
    bool dynamic = false;
    bool outOfBounds = false;
};

} // namespace engine::ui
