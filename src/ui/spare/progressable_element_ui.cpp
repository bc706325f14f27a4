#include "ui/spare/progressable_element_ui.h"

#include "foundation/format/number_format.h"

namespace ui {

void ProgressableElementUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Icon", icon);
    parts.Bind("Title", titleText);
    parts.Bind("Description", descriptionText);
    parts.Bind("Action", actionButton);
    parts.Bind("Progress", fillBar);
    parts.Bind("Progress/Label", progressText);
}

void ProgressableElementUI::Setup(float current, float max)
{
    if (current >= max) {
        SetupComplete();
    } else {
        SetupInProgress();
    }
    SetupFillBar(current, max);
}

void ProgressableElementUI::SetupFillBar(float current, float max)
{
    fillBar->SetValue(max > 0 ? current / max : 1);
    progressText->SetText(foundation::FormatNumber(current) + "/" + foundation::FormatNumber(max));
}

} // namespace ui
