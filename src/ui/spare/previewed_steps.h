#pragma once

#include "engine/scene/component.h"

namespace ui {

/// A bar of steps that also shows, half lit, which ones would come next.
class PreviewedStepsUI : public engine::Component {
public:
    /// What becomes of a step that is only begun.
    enum class Rounding { Floor, Round, Ceil };
    Rounding rounding = Rounding::Floor;

    static void Describe(auto& self, auto& fields) { fields("rounding", self.rounding); }

    void UpdateFillBar(float ratio);
    void UpdatePreviewFillBar(float ratio);
    /// Finishes the step that is begun. A tenth of one isn't worth showing.
    void UpdatePreviewFillBarToNextSegment(float ratio);

    int CurrentFill() const { return current; }
    int PreviewFill() const { return preview; }

private:
    int GetFill(float ratio) const;
    void Show();

    int current = 0;
    int preview = 0;
};

} // namespace ui
