/*
 * Shows one skill of a leader and sells its next training. Setup stores the leader and the skill
 * and draws everything; ShowPrice redraws just the price and the button's style, so it can also
 * run whenever the wallet changes. A tap on the button goes through a confirmation to the worker's
 * UpgradeSkill. Nothing here redraws the strength afterwards, so the owner has to call Setup
 * again.
 */
#include "screens/leaders/active_skill_info_ui.h"

#include "economy/currency/currency.h"
#include "economy/player/player.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/format/value_format.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/leaders/skill_effects.h"
#include "ui/hud/persistent_ui.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/currency_confirmation_ui.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace ui {

REGISTER_COMPONENT(ActiveSkillInfoUI);

using foundation::Translate;

void ActiveSkillInfoUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Icon", icon);
    parts.Bind("Title", title);
    parts.Bind("Description", description);
    parts.Bind("Strength", bar);
    parts.Bind("Value", value);
    parts.Bind("Gain", gain);
    parts.Bind("Train", train);
    parts.Bind("Train/Price", price);
    parts.Bind("Complete", complete);
}

void ActiveSkillInfoUI::OnCreate()
{
    train->OnClick.Always([this] { PromptUpgradeSkill(); });
}

// Gives the index of the current step in upgradeBonuses: 0 is not learnt, the last index is
// complete. With five bonuses the last index is 4, so a stored count of 6 is read as 4. The list
// needs at least one entry, because std::clamp requires a lower bound that isn't above the upper
// one.
int ActiveSkillInfoUI::UpgradeCount() const
{
    // A balance from elsewhere may have had longer lists.
    const int last = static_cast<int>(skill->upgradeBonuses.size()) - 1;
    const int count = leader->IsUnlocked() ? leader->ActiveWorker()->ActiveSkills().UpgradeCount(skill->id)
                      : skill->id == leader->CurrentBalance().MainActiveSkill() ? 1 // he brings it along
                                                                                : 0;
    return std::clamp(count, 0, last);
}

void ActiveSkillInfoUI::Setup(const production::SuperWorkerView& itsLeader,
                              const economy::ActiveAbilityInfo& itsSkill)
{
    // Just the addresses are kept, and later taps and wallet changes read through them, so both
    // objects must outlive their use here.
    leader = &itsLeader;
    skill = &itsSkill;
    // Setup may run again for another skill, but one subscription is enough: it reads the current
    // skill at the time of the change.
    if (subscriptions.Empty()) {
        subscriptions +=
            economy::Player::Current().skillCurrencyWallet.OnChange.Subscribe([this](int) { ShowPrice(); });
    }
    const int count = UpgradeCount();
    const int last = static_cast<int>(skill->upgradeBonuses.size()) - 1;
    const bool isComplete = count >= last;
    const bool isLearnt = count > 0;
    // Who can't do it yet reads what he would learn.
    const float bonus = skill->GetUpgradeBonus(isLearnt ? count : std::min(1, last));

    icon->SetSource(SkillPicture(skill->id));
    icon->Area().SetGrey(!isLearnt);
    title->SetText(production::ToLocalizedTitle(skill->id));
    description->SetText(production::ToLocalizedDescription(skill->id, bonus));
    // One step learnt out of four fills a quarter. A skill whose list has a single bonus has no
    // steps to divide by and shows a full bar.
    bar->SetValue(last > 0 ? static_cast<float>(count) / static_cast<float>(last) : 1);
    value->SetText(isLearnt ? production::ToSuffixedValueString(skill->id, bonus) : "");
    complete->SetActive(isComplete);
    train->Owner().SetActive(!isComplete && leader->IsUnlocked());
    if (isComplete) {
        gain->SetText(Translate("Main/main_ui_fuel_max"));
        return;
    }
    // The return above guarantees that count + 1 is a valid index. The gain is the distance
    // between two displayed values: 10 now and 8 next reads "+2", just as 8 and 10 would. For a
    // skill not learnt yet it is the whole first value.
    const float next = production::ToVisualValue(skill->id, skill->GetUpgradeBonus(count + 1));
    const float now = isLearnt ? production::ToVisualValue(skill->id, bonus) : 0;
    gain->SetText("+" + foundation::FormatNumber(std::abs(next - now), "0.##") +
                  production::GetSuffix(skill->id));
    ShowPrice();
}

void ActiveSkillInfoUI::ShowPrice()
{
    // Costs have a list of their own, so its length is checked as well: with five costs and a
    // count of 4 the next index would be 5, and the old price stays.
    if (!skill || UpgradeCount() + 1 >= static_cast<int>(skill->upgradeCosts.size())) {
        return;
    }
    const economy::Currency cost(skill->GetUpgradeCost(UpgradeCount() + 1), core::CurrencyType::Skill);
    price->SetText(foundation::NumberFormatter::ToSpacedThousandString(cost.IntValue()));
    // Grey, but still a button: it tells where more points come from.
    engine::ui::ApplyStyle(train->Owner(), cost.CanSpend() ? "teal" : "grey");
}

void ActiveSkillInfoUI::PromptUpgradeSkill() const
{
    const auto worker = leader->ActiveWorker();
    // A missing worker and a missing cost both end as an empty optional, and no confirmation
    // opens.
    const auto cost = worker ? worker->SkillUpgradeCost(skill->id) : std::nullopt;
    if (!cost) {
        return;
    }
    // The callbacks hold copies of the price, the worker and the id instead of this panel, so the
    // answer concerns the skill that was asked about even if Setup has since shown another.
    PersistentUI::Current()->Find<CurrencyConfirmationUI>()->ShowConfirmation(
        Translate("Main/collection_leaders_skill_confirmation_title"),
        foundation::FormatText(Translate("Main/collection_leaders_skill_confirmation_description"),
                               leader->Name(), production::ToLocalizedTitle(skill->id)),
        [price = *cost] { return economy::Currency(price, core::CurrencyType::Skill); },
        [worker, id = skill->id] { worker->UpgradeSkill(id, 1); });
}

std::string CrewStation(core::Workstation station)
{
    // By Workstation.
    constexpr std::array terms{"Main/collection_crew_floors", "Main/upgrade_ui_elev_title",
                               "Main/upgrade_ui_deliv_title"};
    // The index isn't checked, so each Workstation value needs its term above, in the order of the
    // enum.
    return Translate(terms[static_cast<std::size_t>(station)]);
}

} // namespace ui
