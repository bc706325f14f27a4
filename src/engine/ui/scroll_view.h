#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/ui/rect.h"
#include "engine/ui/touch.h"

namespace engine::ui {

/// Shows a part of its first child, which the player drags along. The child begins at the upper left and is
/// as wide (or, in a view that scrolls sideways, as high) as the view; the rest it decides itself. It glides
/// on when let go, and springs back from beyond its ends.
class ScrollView : public Part, public input::TouchHandler {
public:
    /// The content has moved.
    Event<> OnScroll;

    bool vertical = true;
    bool horizontal = false;

    static void Describe(auto& self, auto& fields)
    {
        fields("vertical", self.vertical);
        fields("horizontal", self.horizontal);
    }

    Rect* Content() const;
    /// How far the content has moved left and up from its beginning, in units.
    glm::vec2 Offset() const { return offset; }
    void SetOffset(glm::vec2 to);
    /// As shares of the way; y is 1 at the top and 0 at the bottom.
    glm::vec2 NormalizedPosition() const;
    void SetNormalizedPosition(glm::vec2 to);
    glm::vec2 Velocity() const { return velocity; }
    void SetVelocity(glm::vec2 to);
    /// The offset that brings an element to the beginning of the view, as far as the content reaches.
    glm::vec2 OffsetOf(const Rect& element) const;
    /// Is any of it in view?
    bool Sees(const Rect& element) const;
    /// Moves there in that time, slowing down.
    RoutineHandle ScrollTo(glm::vec2 to, double seconds);

    bool ArrangesChildren() const override { return true; }
    void ArrangeChildren(glm::vec2 size) override;
    void OnAttach() override;
    void OnEnable() override;
    bool CatchesTouch() const override { return true; }
    bool WantsDrag(const input::Touch& touch) const override;
    void OnPress(input::Touch&) override { Halt(); }
    void OnRelease(input::Touch&) override;
    void OnBeginDrag(input::Touch&) override { Halt(); }
    void OnDrag(input::Touch& touch) override;
    void OnEndDrag(input::Touch&) override;

private:
    glm::vec2 Furthest() const;
    void Halt();
    void Put(glm::vec2 to);
    Routine Glide();

    glm::vec2 offset{0};
    glm::vec2 velocity{0}; // units a second
    double lastDrag = 0;
    RoutineHandle moving;
};

} // namespace engine::ui
