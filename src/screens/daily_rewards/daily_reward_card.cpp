#include "screens/daily_rewards/daily_reward_card.h"

#include "economy/player/player.h"
#include "engine/scene/now.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "ui/looks/battery_strength.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(DailyRewardCard);

void DailyRewardCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Day", day);
    parts.Bind("Prize", prize);
    parts.Bind("Icon", icon);
    parts.Bind("Words", words);
    parts.Bind("Name", name);
    parts.Bind("Taken", taken);
    parts.Bind("Collect", collect);
    parts.Bind("Timer", timer);
}

void DailyRewardCard::Setup(const economy::DailyReward& reward)
{
    constexpr int lastDays = 26; // the end of the month is in sight
    look = isWeek ? "dayCard dayWeek" : reward.day >= lastDays ? "dayCard dayLast" : "dayCard";
    day->SetText(
        foundation::FormatText(foundation::Translate("Main/daily_rewards_screen_day_number"), reward.day));
    if (reward.starCredits > 0) {
        icon->ShowCurrency({reward.starCredits, core::CurrencyType::Hard});
        name->SetText(fmt::format("+{}", reward.starCredits));
        return;
    }
    const std::vector<std::string> items = reward.ItemIds();
    const economy::CatalogItem* item =
        items.empty() ? nullptr : economy::CatalogDatabase::Instance().FindItem(items.front());
    if (item) {
        icon->ShowItem(item->ItemId());
        isChest = item->Class() == economy::ItemClass::LootBox;
        // A battery's name is how long it lasts. Its picture tells the rest, unless there is room for words.
        const bool hasWords = isWeek && item->Class() == economy::ItemClass::IncomeBoost;
        name->SetText((hasWords ? BatteryStrength(item->ItemId()) : item->LocalizedName()) +
                      (items.size() > 1 ? fmt::format(" (x{})", items.size()) : ""));
    }
}

void DailyRewardCard::SetState(State to)
{
    const bool isReady = to == State::Ready;
    taken->SetActive(to == State::Past);
    collect->SetActive(isReady);
    words->rect->SetLift(isReady ? rise : 0);
    const bool wouldHideIt = isReady && isChest && !isWeek;
    name->Owner().SetActive(to != State::Next && !wouldHideIt);
    // Between the day and its button there is little room for both.
    const bool makesRoom = isReady && !isChest && !isWeek;
    icon->Owner().rect->SetScale(makesRoom ? 0.88f : 1);
    icon->Owner().rect->SetLift(makesRoom ? 16 : 0);
    timer->Owner().SetActive(to == State::Next);
    if (to == State::Next) {
        timer->SetEnd(engine::UtcNow() + economy::Player::Current().rewards.DailyRewardTimeLeft());
    }
    prize->rect->SetAlpha(to == State::Past ? 0.35f : 1);
    Card().SetInteractable(isReady);
    engine::ui::ApplyStyle(Owner(), look);
    if (isReady) {
        engine::ui::ApplyStyle(Owner(), isWeek ? "dayWeekReady" : "dayReady");
    } else if (to == State::Past) {
        engine::ui::ApplyStyle(Owner(), "dayPast");
    }
}

} // namespace ui
