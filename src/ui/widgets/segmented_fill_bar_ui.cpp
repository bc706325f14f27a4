#include "ui/widgets/segmented_fill_bar_ui.h"

#include "engine/scene/object.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(SegmentedFillBarUI);

void SegmentedFillBarUI::UpdateFillBar(float ratio)
{
    const auto& steps = Owner().Children();
    const auto full =
        static_cast<std::size_t>(std::clamp(ratio, 0.0f, 1.0f) * static_cast<float>(steps.size()));
    for (std::size_t i = 0; i < steps.size(); ++i) {
        engine::ui::ApplyStyle(*steps[i], i < full ? "stepFull" : "stepEmpty");
    }
}

} // namespace ui
