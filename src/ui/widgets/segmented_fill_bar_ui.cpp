#include "ui/widgets/segmented_fill_bar_ui.h"

#include "engine/scene/object.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"

#include <algorithm>
#include <cmath>

namespace ui {

REGISTER_COMPONENT(SegmentedFillBarUI);

int SegmentedFillBarUI::GetFill(float ratio) const
{
    return static_cast<int>(std::clamp(ratio, 0.0f, 1.0f) * static_cast<float>(Owner().Children().size()));
}

void SegmentedFillBarUI::UpdateFillBar(float ratio)
{
    fill = GetFill(ratio);
    preview = 0;
    Colour();
}

void SegmentedFillBarUI::UpdatePreviewFillBar(float ratio)
{
    preview = GetFill(ratio);
    Colour();
}

void SegmentedFillBarUI::UpdatePreviewFillBarToNextSegment(float ratio)
{
    const float steps = std::clamp(ratio, 0.0f, 1.0f) * static_cast<float>(Owner().Children().size());
    if (steps - std::floor(steps) > 0.1f) {
        UpdatePreviewFillBar((steps + 1) / static_cast<float>(Owner().Children().size()));
    }
}

void SegmentedFillBarUI::Colour()
{
    int step = 0;
    for (const auto& segment : Owner().Children()) {
        engine::ui::ApplyStyle(*segment, step < fill      ? "stepFull"
                                         : step < preview ? "stepPreview"
                                                          : "stepEmpty");
        ++step;
    }
}

} // namespace ui
