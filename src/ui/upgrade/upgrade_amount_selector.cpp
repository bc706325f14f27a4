#include "ui/upgrade/upgrade_amount_selector.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/text.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/areas/base_work_area.h"
#include "production/hangar_context.h"
#include "ui/audio/sound_effects_manager.h"

namespace ui {

REGISTER_COMPONENT(UpgradeAmountSelector);

void UpgradeAmountSelector::Bind(engine::ui::Parts& parts)
{
    constexpr std::array names{"One", "Ten", "Fifty", "Max"};
    for (std::size_t i = 0; i < names.size(); ++i) {
        parts.Bind(names[i], buttons[i]);
    }
}

void UpgradeAmountSelector::OnCreate()
{
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        buttons[i]->OnClick.Always([this, i] {
            PlaySound(Sound::BasicClick);
            Choose(i);
        });
    }
}

void UpgradeAmountSelector::Choose(std::size_t amount)
{
    if (amount == chosen) {
        return;
    }
    engine::ui::ApplyStyle(buttons[chosen]->Owner(), "violet");
    chosen = amount;
    engine::ui::ApplyStyle(buttons[chosen]->Owner(), "yellow");
    OnUpgradeAmountChanged(CurrentUpgradeAmount());
}

void UpgradeAmountSelector::Setup(production::BaseWorkArea& area)
{
    following.Clear();
    const core::GameSession* session = core::GameSession::Current();
    const bool unlocked = session && session->Model().totalRocketsLaunched >= RocketsToUnlock;
    Owner().SetActive(unlocked);
    if (unlocked) {
        following += area.Hangar().wallet->OnChange.Subscribe(
            [this, &area](const foundation::Number&) { EvaluateMaxAmount(area); });
        EvaluateMaxAmount(area);
    }
}

void UpgradeAmountSelector::EvaluateMaxAmount(production::BaseWorkArea& area) const
{
    buttons.back()->Owner().Find<engine::ui::Text>()->SetText(foundation::FormatText(
        foundation::Translate("Main/upgrade_ui_max_level_up"), area.MaxUpgradeAmount()));
}

void UpgradeAmountSelector::SetInteractable(bool active) const
{
    Owner().rect->SetInteractable(active);
    Owner().rect->SetAlpha(active ? 1 : 0);
}

} // namespace ui
