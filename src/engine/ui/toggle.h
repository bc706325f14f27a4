#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "engine/ui/look.h"
#include "engine/ui/rect.h"
#include "engine/ui/touch.h"

namespace engine::ui {

/// A switch with a knob.
class Toggle : public Part, public input::TouchHandler {
public:
    /// The player has switched it.
    Event<bool> OnChange;

    BoxLook track;
    Gradient onFace;
    BoxLook knob;

    static void Describe(auto& self, auto& fields)
    {
        fields("on", self.on);
        fields("offFace", self.track.face);
        fields("onFace", self.onFace);
        fields("border", self.track.border);
        fields("radius", self.track.radius);
        fields("knobFace", self.knob.face);
        fields("knobShadow", self.knob.shadow);
    }
    void Refresh();

    bool IsOn() const { return on; }
    /// Sets it by code, without an event.
    void SetOn(bool to);

    bool CatchesTouch() const override { return true; }
    void OnTap(input::Touch&) override;
    void OnDisable() override;
    void Draw(Painter& painter) const override;

private:
    bool on = false;
    float shown = 0;
    RoutineHandle moving;
};

} // namespace engine::ui
