#include "screens/research/research_element_ui.h"

#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/text/localization.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/detailed_confirmation_popup.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(ResearchElementUI);

using foundation::Translate;

void ResearchElementUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Icon", icon);
    parts.Bind("Title", title);
    parts.Bind("Effect", effect);
    parts.Bind("Levels", levels);
    parts.Bind("Bonus", bonus);
    parts.Bind("Buy", buy);
    parts.Bind("Complete", complete);
}

void ResearchElementUI::OnCreate()
{
    buy->OnClick.Always([this] { PromptUpgrade(); });
    buy->Owner().Get<ButtonClickRepeater>()->OnRepeatClick.Always([this] { PromptUpgrade(); });
}

void ResearchElementUI::Setup(production::ResearchSet& itsSet, core::ResearchId itsId)
{
    set = &itsSet;
    id = itsId;
    icon->SetSource(ResearchPicture(id));
    title->SetText(Translate(Research().row.title));
    Refresh();
}

const production::Research& ResearchElementUI::Research() const
{
    return *std::ranges::find(set->Researches(), id, &production::Research::Id);
}

void ResearchElementUI::Refresh()
{
    const production::Research& research = Research();
    effect->SetText(research.EffectText());
    bonus->SetText(research.BonusText());
    ShowLevels(research.Level(), research.row.maximumResearchAmount);
    complete->SetActive(research.IsComplete());
    buy->Owner().SetActive(!research.IsComplete());
    if (!research.IsComplete()) {
        const economy::Currency price = research.Price();
        buy->Owner().Get<PriceUI>()->SetCost(price);
        buy->Owner().Get<ButtonClickRepeater>()->repeats =
            price.type == core::CurrencyType::Soft || price.type == core::CurrencyType::SeasonSoft;
    }
}

void ResearchElementUI::ShowLevels(int level, int maximum)
{
    engine::Object& bar = levels->Owner();
    if (static_cast<int>(bar.Children().size()) != maximum) {
        while (!bar.Children().empty()) {
            bar.Children().back()->DestroyNow();
        }
        for (int i = 0; i < maximum; ++i) {
            engine::ui::Templates::Make("widgets/ResearchLevel", &bar);
        }
    }
    // From the middle of the step, so that no rounding loses it.
    levels->UpdateFillBar((static_cast<float>(level) + 0.5f) / static_cast<float>(maximum));
}

void ResearchElementUI::PromptUpgrade()
{
    const economy::Currency price = Research().Price();
    if (price.type == core::CurrencyType::Soft || price.type == core::CurrencyType::SeasonSoft) {
        Upgrade();
        return;
    }
    DetailedConfirmationPopup& question = DetailedConfirmationPopup::Get();
    question.SetTexts(Translate("Main/research_hard_buy_confirmation_title"),
                      Translate("Main/research_hard_buy_confirmation_description"));
    question.Setup(
        title->Shown(),
        [self = engine::Ref(this)] {
            if (self) {
                self->Upgrade();
            }
        },
        price, Research().EffectText());
}

void ResearchElementUI::Upgrade()
{
    if (set->Upgrade(id)) {
        PlaySound(Sound::UpgradeButtonShort);
        Refresh();
        Celebrate();
    }
}

void ResearchElementUI::Celebrate()
{
    constexpr float largestIcon = 1.25f;
    constexpr float largestLevel = 1.8f;
    pop.Stop();
    pop = Start(engine::ui::Pop(icon->Area(), largestIcon));
    const auto& steps = levels->Owner().Children();
    const auto reached = static_cast<std::size_t>(Research().Level());
    if (reached > 0 && reached <= steps.size()) {
        Start(engine::ui::Pop(steps[reached - 1]->rect, largestLevel));
    }
}

} // namespace ui
