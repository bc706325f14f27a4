#include "screens/upgrade/upgrade_amount_selector.h"

#include "economy/openings.h"
#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"

#include <fmt/format.h>

#include <array>

namespace ui {

REGISTER_COMPONENT(UpgradeAmountSelector);

namespace {

constexpr std::array Amounts{1, 10, 50, UpgradeAmountSelector::MaxAmount}; // in the order of the buttons

} // namespace

void UpgradeAmountSelector::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Max/Label", maxText);
    toggles = Owner().Get<ToggleGroup>();
}

void UpgradeAmountSelector::OnCreate()
{
    const auto labels = Owner().FindAll<engine::ui::Text>();
    for (std::size_t i = 0; Amounts.at(i) != MaxAmount; ++i) {
        labels.at(i)->SetText(fmt::format("{}x", Amounts.at(i)));
    }
    toggles->OnToggleChange.Always([this](int) { OnUpgradeAmountChanged(CurrentUpgradeAmount()); });
}

int UpgradeAmountSelector::CurrentUpgradeAmount() const
{
    return Amounts.at(static_cast<std::size_t>(toggles->ActiveToggle()));
}

void UpgradeAmountSelector::Setup()
{
    Owner().SetActive(economy::IsOpen(economy::Opening::UpgradeAmounts));
}

void UpgradeAmountSelector::ShowMaxAmount(int levels) const
{
    maxText->SetText(foundation::FormatText(foundation::Translate("Main/upgrade_ui_max_level_up"), levels));
}

void UpgradeAmountSelector::SetInteractable(bool active) const
{
    Owner().rect->SetInteractable(active);
    Owner().rect->SetAlpha(active ? 1 : 0);
}

} // namespace ui
