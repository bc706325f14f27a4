#include "ui/spare/previewed_steps.h"

#include "engine/scene/object.h"
#include "engine/ui/rect.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"

#include <algorithm>
#include <cmath>

namespace ui {

REGISTER_COMPONENT(PreviewedStepsUI);

int PreviewedStepsUI::GetFill(float ratio) const
{
    const float steps = std::clamp(ratio, 0.0f, 1.0f) * static_cast<float>(Owner().Children().size());
    switch (rounding) {
    case Rounding::Floor:
        return static_cast<int>(steps);
    case Rounding::Round:
        return static_cast<int>(std::nearbyint(steps));
    case Rounding::Ceil:
        return static_cast<int>(std::ceil(steps));
    }
    return 0;
}

void PreviewedStepsUI::UpdateFillBar(float ratio)
{
    preview = current = GetFill(ratio);
    Show();
}

void PreviewedStepsUI::UpdatePreviewFillBar(float ratio)
{
    preview = GetFill(ratio);
    Show();
}

void PreviewedStepsUI::UpdatePreviewFillBarToNextSegment(float ratio)
{
    constexpr float worthShowing = 0.1f;
    const auto count = static_cast<float>(Owner().Children().size());
    const float steps = std::clamp(ratio, 0.0f, 1.0f) * count;
    if (steps - std::floor(steps) > worthShowing) {
        UpdatePreviewFillBar((steps + 1) / count);
    }
}

void PreviewedStepsUI::Show()
{
    int number = 0;
    for (const auto& step : Owner().Children()) {
        const bool isFull = number < current;
        const bool isNext = !isFull && number < preview;
        engine::ui::ApplyStyle(*step, isFull || isNext ? "stepFull" : "stepEmpty");
        step->rect->SetAlpha(isNext ? 0.5f : 1);
        ++number;
    }
}

} // namespace ui
