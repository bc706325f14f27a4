#pragma once

#include "engine/scene/component.h"

namespace ui {

/// A bar of steps: the boxes below it light up one after the other.
class SegmentedFillBarUI : public engine::Component {
public:
    void UpdateFillBar(float ratio);
    /// What could be reached, behind what is.
    void UpdatePreviewFillBar(float ratio);
    /// With the step that has been begun.
    void UpdatePreviewFillBarToNextSegment(float ratio);

    int CurrentFill() const { return fill; }
    int PreviewFill() const { return preview; }

private:
    int GetFill(float ratio) const;
    void Colour();

    int fill = 0;
    int preview = 0;
};

} // namespace ui
