#pragma once

#include "engine/base/event.h"
#include "engine/ui/look.h"
#include "engine/ui/rect.h"
#include "engine/ui/touch.h"

namespace engine::ui {

/// A value between two ends that the player sets by dragging a knob, or by touching the track.
class Slider : public Part, public input::TouchHandler {
public:
    /// The player has moved it.
    Event<float> OnChange;

    BoxLook track;
    Gradient fillFace;
    BoxLook knob;
    float low = 0;
    float high = 1;
    /// Between allowed values; 0: any.
    float step = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("value", self.value);
        fields("low", self.low);
        fields("high", self.high);
        fields("step", self.step);
        fields("well", self.track.face);
        fields("face", self.fillFace);
        fields("border", self.track.border);
        fields("edge", self.track.edge);
        fields("thickness", self.thickness);
        fields("knobFace", self.knob.face);
        fields("knobShadow", self.knob.shadow);
    }
    void Refresh() { SetValue(value); }

    float Value() const { return value; }
    /// Sets it by code, without an event.
    void SetValue(float to);

    bool CatchesTouch() const override { return true; }
    bool WantsDrag(const input::Touch&) const override { return true; }
    void OnPress(input::Touch& touch) override { Follow(touch); }
    void OnDrag(input::Touch& touch) override { Follow(touch); }
    void Draw(Painter& painter) const override;

private:
    void Follow(const input::Touch& touch);

    float value = 0;
    float thickness = 32;
};

} // namespace engine::ui
