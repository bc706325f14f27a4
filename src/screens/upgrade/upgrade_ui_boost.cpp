#include "screens/upgrade/upgrade_ui_boost.h"

#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(UpgradeUIBoost);

void UpgradeUIBoost::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Milestone", bar);
    parts.Bind("NextLevel", nextLevel);
    parts.Bind("BonusIcon", icon);
    parts.Bind("Bonus", bonus);
}

void UpgradeUIBoost::Setup(const Milestones& milestones)
{
    const auto share = [&](int level) {
        const int way = milestones.next - milestones.previous;
        return way > 0 ? static_cast<float>(level - milestones.previous) / static_cast<float>(way) : 1.0f;
    };
    if (std::exchange(nextShown, milestones.next) == milestones.previous) {
        bar->StartAnew(share(milestones.level));
    } else {
        bar->SetValue(share(milestones.level));
    }
    bar->SetPreview(share(milestones.levelAfterPurchase));

    const bool brings =
        !milestones.isMaxLevel && (milestones.extraWorkers > 0 || milestones.hardCurrency > 0);
    icon->Owner().SetActive(brings);
    bonus->Owner().SetActive(brings);
    if (milestones.isMaxLevel) {
        nextLevel->SetText(foundation::Translate("Main/main_ui_fuel_max"));
        return;
    }
    const bool workers = milestones.extraWorkers > 0;
    nextLevel->SetText(
        foundation::FormatText(foundation::Translate("Main/upgrade_ui_level_milestone"), milestones.next));
    icon->SetSource(workers ? "hire" : "cash");
    bonus->SetText("+" + std::to_string(workers ? milestones.extraWorkers : milestones.hardCurrency));
}

} // namespace ui
