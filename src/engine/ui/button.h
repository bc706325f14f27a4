#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/ui/rect.h"
#include "engine/ui/touch.h"

namespace engine::ui {

/// Makes a button of its element: the box beside it sinks under the finger, with everything on it.
class Button : public Part, public input::TouchHandler {
public:
    Event<> OnClick;
    /// It was tapped while it can't be used, and shakes its head.
    Event<> OnRefused;
    /// Of any button.
    static Event<>& OnAnyRefused();

    /// How far it sinks.
    float depth = 8;
    /// How bright it is while it can't be used; 1 for what is no button to the eye.
    float offLight = 0.66f;

    static void Describe(auto& self, auto& fields)
    {
        fields("depth", self.depth);
        fields("offLight", self.offLight);
        fields("pressed", self.pressed);
    }
    void Refresh();

    bool IsInteractable() const { return Area().IsInteractable(); }
    void SetInteractable(bool to);
    /// Clicks it by code, whatever its state.
    void Click() const { OnClick(); }
    /// Shows it pressed or not, by code.
    void ShowPressed(bool to);

    bool CatchesTouch() const override { return true; }
    void OnAttach() override;
    void OnDisable() override;
    void OnPress(input::Touch&) override;
    void OnLeave(input::Touch&) override { ShowPressed(false); }
    void OnReturn(input::Touch&) override;
    void OnRelease(input::Touch&) override;
    void OnTap(input::Touch&) override;

private:
    void Sink(float to) const;
    void ShowUsable() const;

    bool pressed = false;
    float sunk = 0;
    RoutineHandle moving;
    RoutineHandle refusing;
};

} // namespace engine::ui
