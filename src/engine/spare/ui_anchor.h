#pragma once

#include "engine/ui/rect.h"

namespace engine::ui {

/// Keeps its element over another one, pivot on pivot.
class UIAnchor : public Part {
public:
    glm::vec2 offset{0};

    static void Describe(auto& self, auto& fields) { fields("offset", self.offset); }

    Object* Target() const { return target ? &target->Owner() : nullptr; }
    /// Follows the object's rectangle from now on; without one the anchor is switched off.
    void SetTarget(Object* to);

    void OnPresent() override;

private:
    Ref<Rect> target;
};

} // namespace engine::ui
