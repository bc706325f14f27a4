#include "screens/upgrade/work_area_switcher.h"

#include "economy/openings.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "production/crews/work_areas.h"
#include "production/mission/mission.h"

namespace ui {

REGISTER_COMPONENT(WorkAreaSwitcher);

using production::BaseWorkArea;

void WorkAreaSwitcher::Bind(engine::ui::Parts& parts)
{
    CyclicSelectionUI::Bind(parts);
    parts.Bind("Dots", dots);
}

void WorkAreaSwitcher::Show(BaseWorkArea& area)
{
    const bool unlocked = economy::IsOpen(economy::Opening::WorkAreaSwitching);
    Setup(
        [unlocked, shown = engine::Ref(&area)] {
            if (!unlocked || !shown) {
                return std::vector{shown.Get()};
            }
            std::vector<BaseWorkArea*> all = production::WorkAreasOf(shown->Mission());
            std::erase_if(all, [](const BaseWorkArea* one) { return one->IsLocked(); });
            return all;
        },
        [shown = engine::Ref(&area)] { return shown.Get(); });
    dots->SetActive(unlocked);
    if (unlocked) {
        ShowDots(area);
    }
}

void WorkAreaSwitcher::ShowDots(const BaseWorkArea& chosen) const
{
    const std::vector<BaseWorkArea*> all = production::WorkAreasOf(chosen.Mission());
    while (dots->Children().size() < all.size()) {
        engine::ui::Templates::Make("widgets/Dot", dots.Get());
    }
    for (std::size_t i = 0; i < dots->Children().size(); ++i) {
        engine::Object& dot = *dots->Children()[i];
        dot.SetActive(i < all.size());
        if (i < all.size()) {
            engine::ui::ApplyStyle(dot, all[i]->IsLocked()  ? "dotOff"
                                        : all[i] == &chosen ? "dotChosen"
                                                            : "dot");
        }
    }
}

} // namespace ui
