#pragma once

#include "engine/routine/routine.h"
#include "engine/ui/look.h"
#include "engine/ui/rect.h"

namespace engine::ui {

/// A progress bar: a well with a fill, and behind that a second fill that shows what could be reached.
class Bar : public Part {
public:
    BoxLook well;
    BoxLook fill;
    BoxLook preview;

    static void Describe(auto& self, auto& fields)
    {
        fields("well", self.well.face);
        fields("radius", self.well.radius);
        fields("border", self.well.border);
        fields("edge", self.well.edge);
        fields("shadow", self.well.shadow);
        fields("face", self.fill.face);
        fields("fillRadius", self.fill.radius);
        fields("highlight", self.fill.highlight);
        fields("previewFace", self.preview.face);
        fields("value", self.value);
        fields("previewValue", self.previewValue);
        fields("inset", self.inset);
    }
    void Refresh();

    float Value() const { return value; }
    /// From 0 to 1. The fill runs there, unless it is to stand there at once.
    void SetValue(float to, bool atOnce = false);
    /// Fills up to its end and runs on from its start: for whoever has reached one goal and gets the next.
    void StartAnew(float to);
    void SetPreview(float to);

    void OnDisable() override;
    void Draw(Painter& painter) const override;

private:
    Routine Run(float from, float to, double seconds);

    float value = 0;
    float previewValue = 0;
    float shown = 0;
    float inset = 4;
    RoutineHandle moving;
};

} // namespace engine::ui
