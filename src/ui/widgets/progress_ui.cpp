#include "ui/widgets/progress_ui.h"

#include "engine/ui/layout.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/format/value_format.h"

namespace ui {

REGISTER_COMPONENT(ProgressUI);

void ProgressUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Progress", text);
    parts.Bind("Full", full);
}

void ProgressUI::SetProgress(int current, int goal)
{
    using foundation::NumberFormatter::ToSpacedThousandString;
    const bool isFull = current >= goal;
    text->SetText(ToSpacedThousandString(current) + " / " + ToSpacedThousandString(goal));
    Owner().Get<engine::ui::Bar>()->SetValue(isFull ? 1
                                                    : static_cast<float>(current) / static_cast<float>(goal));
    SetLook(isFull, isFull);
}

void ProgressUI::SetMaximum(std::string_view words)
{
    text->SetText(words);
    Owner().Get<engine::ui::Bar>()->SetValue(1);
    SetLook(true, false);
}

void ProgressUI::SetLook(bool isGold, bool hasArrow)
{
    constexpr float arrowCovers = 56;
    full->SetActive(hasArrow);
    auto& layout = *Owner().Get<engine::ui::Layout>();
    layout.padding.right = hasArrow ? arrowCovers : 0;
    layout.Refresh();
    if (isGold != gold) {
        gold = isGold;
        engine::ui::ApplyStyle(Owner(), gold ? "barFull" : "barFilling");
    }
}

} // namespace ui
