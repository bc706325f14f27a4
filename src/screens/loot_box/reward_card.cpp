/*
 * Builds and animates the card of one reward: a leader with a progress bar, or an income boost
 * with its strength. Make runs Setup before it hands the card out, so the other methods find the
 * item set. The rewards are in the player's possession already, so the state before them is worked
 * back by subtracting what was earned. Setup and CountUp both draw the bar through ShowCards.
 */
#include "screens/loot_box/reward_card.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/player/player.h"
#include "engine/scene/object.h"
#include "engine/ui/box.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "foundation/format/value_format.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/leaders/leader_view.h"
#include "ui/looks/battery_strength.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/palette.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace ui {

REGISTER_COMPONENT(RewardCard);

using foundation::FormatText;
using foundation::Translate;
using production::SuperWorkerView;

namespace {

// Seconds for the whole way from the old amount to the new one; CountUp takes a part of it for a
// part of the way.
constexpr double CountingTime = 0.8;
constexpr double FullTime = 1.5; // while the bar is full

bool IsLeader(const economy::CatalogItem& item)
{
    return item.Class() == economy::ItemClass::SuperWorker;
}

SuperWorkerView View(const economy::CatalogItem& item)
{
    return {core::Get<production::SuperWorkerManager>(), item.ItemId()};
}

constexpr engine::Colour Good = engine::Colour::Hex(0x7FFF5D);

/// For a leader with all the cards he needs. The first launch brings some before there is a page for leaders.
std::string JoiningNote()
{
    // Both must hold: no rocket launched yet and the main tutorial still in progress.
    const bool isFirstLaunch = core::GameSession::Current()->Model().totalRocketsLaunched == 0 &&
                               core::Tutorial().InProgress(core::TutorialSequenceId::Main);
    return Translate(isFirstLaunch ? "Main/crates_joins_soon" : "Main/crates_ready_unlock");
}

} // namespace

// Rewards have to pass this before Sort, which reads whatever isn't a leader as an income boost.
bool RewardCard::CanShow(std::string_view itemId)
{
    const economy::CatalogItem* item = economy::CatalogDatabase::Instance().FindItem(itemId);
    return item && (IsLeader(*item) || item->Class() == economy::ItemClass::IncomeBoost);
}

RewardCard& RewardCard::Make(const economy::OpenedItem& reward, engine::Object& parent, bool small)
{
    engine::Object& made =
        engine::ui::Templates::Make(small ? "widgets/SmallRewardCard" : "widgets/LargeRewardCard", &parent);
    auto& card = *made.Get<RewardCard>();
    card.Setup(economy::CatalogDatabase::Instance().GetCatalogItem(reward.itemId), reward);
    return card;
}

void RewardCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Portrait", picture);
    parts.Bind("CardName", nameText);
    parts.Bind("Amount", countText);
    parts.Bind("Progress", progress);
    parts.Bind("ProgressText", progressText);
    // Looked up with Find, as Setup also serves a template without a note.
    note = parts.Find<engine::ui::Text>("Note");
    purse = parts.Find<engine::ui::Text>("PurseAmount");
}

void RewardCard::Setup(const economy::CatalogItem& shown, const economy::OpenedItem& reward)
{
    item = &shown;
    earned = reward.count;
    picture->SetSource(ItemPicture(item->ItemId()));
    countText->Owner().SetActive(IsLeader(*item));
    countText->SetText(fmt::format("x{}", earned));
    Paint(*Owner().Get<engine::ui::Box>(),
          IsLeader(*item) ? PaletteOf(economy::Tier::Rare) : BoostPalette(item->ItemId()));
    progress->Owner().SetActive(IsLeader(*item));
    if (!IsLeader(*item)) {
        // With a note the title is the general word and the strength goes below it; without one
        // the strength is the title.
        nameText->SetText(note ? Translate("Main/item_battery") : BatteryStrength(item->ItemId()));
        if (note) {
            note->SetText(BatteryStrength(item->ItemId()));
        }
        return;
    }
    const SuperWorkerView view = View(*item);
    // The lower of the two, so the card doesn't claim more than he has now.
    cards = std::min(reward.owned, view.CurrentCardAmount());
    nameText->SetText(view.Name());
    picture->Area().SetGrey(!view.IsUnlocked() && !view.IsComplete());
    if (note) {
        // Whether the cost was covered before this reward. With 12 cards, 5 of them new, and a
        // cost of 10, there were 7: a locked leader still reads as locked, and CountUp changes the
        // note later.
        const bool wasComplete = cards - earned >= view.CurrentBalance().cardUpgradeCost;
        note->SetText(view.IsUnlocked() ? FormatText(Translate("Main/collection_card_level"), view.Level())
                      : wasComplete     ? JoiningNote()
                                        : Translate("Main/collection_locked"));
        const bool isGood = view.IsUnlocked() || wasComplete;
        note->SetColour(isGood ? Good : engine::Colour::Hex(0xBDB6E8));
    }
    ShowCards(static_cast<float>(std::min(cards, view.CurrentBalance().cardsRequiredToMaxLevel)));
}

// Draws any amount, also those in between while counting. 7 of 10 fills the bar to 0.7; 12 of 10
// leaves it at 1, though the text reads "12 / 10". The goal is at least 1, so nothing is divided
// by zero.
void RewardCard::ShowCards(float amount)
{
    const SuperWorkerView view = View(*item);
    const int goal = std::max(1, view.CurrentBalance().cardUpgradeCost);
    const float share = view.IsMaxLevel() ? 1 : std::min(1.0f, amount / static_cast<float>(goal));
    progress->SetValue(share, true);
    progressText->SetText(view.IsMaxLevel() ? Translate("Main/main_ui_fuel_max")
                                            : fmt::format("{} / {}", static_cast<int>(amount), goal));
    // Runs with every step of the count, so the style is applied only when the bar turns full or
    // stops being so.
    if (isFull != (share >= 1)) {
        isFull = !isFull;
        engine::ui::ApplyStyle(progress->Owner(), isFull ? "barFull" : "barFilling");
    }
}

// CountUp writes to the note without a check, so a leader's card needs a template that has one;
// LootBoxOpening calls this for large cards only.
void RewardCard::AnimateProgress()
{
    if (IsLeader(*item)) {
        Start(CountUp());
    }
}

engine::Routine RewardCard::CountUp()
{
    const SuperWorkerView view = View(*item);
    const int now = std::min(cards, view.CurrentBalance().cardsRequiredToMaxLevel);
    // More may have been earned than `cards` holds, and `now` is capped at the maximum, hence both
    // bounds.
    const int before = std::clamp(cards - earned, 0, now);
    const auto count = [this](double seconds, int from, int to) {
        return engine::During{seconds,
                              [=, this](float at) { ShowCards(std::lerp(float(from), float(to), at)); }};
    };
    // His bar is full from the start, so it just rests before the surplus is paid.
    if (view.IsMaxLevel()) {
        co_await engine::Seconds{FullTime};
    } else {
        const int goal = view.CurrentBalance().cardUpgradeCost;
        if (before < goal) {
            const int reached = std::min(now, goal);
            // From 7 to 12 with a goal of 10, the way to 10 is 3 of 5 cards and takes 0.48
            // seconds. The remaining two are counted over the full bar in 1.5 seconds.
            co_await count(CountingTime * (reached - before) / std::max(1, now - before), before, reached);
        }
        if (view.IsReady()) {
            note->SetText(view.IsUnlocked() ? Translate("Main/crates_upgrade_available") : JoiningNote());
            note->SetColour(Good);
            // Starts at the old amount if that was past the goal already, so the number doesn't
            // jump back.
            co_await count(FullTime, std::max(before, goal), now);
        }
    }
    const int surplus = production::SuperWorkerManager::GetExceedingCardReward(
        view.CurrentBalance().cardsRequiredToMaxLevel, cards, earned);
    if (surplus > 0) {
        note->SetText(FormatText(Translate("Main/crates_extra_cash"), surplus));
        purse->Owner().Parent()->SetActive(true);
        // The surplus is in the wallet already, so it is taken off for the show: with 500 there
        // and 40 paid, the number runs from 460 to 500.
        const int cash = economy::Player::Current().hardCurrencyWallet.Current();
        co_await engine::During{
            CountingTime, [=, this](float at) {
                const auto paid = static_cast<int>(static_cast<float>(surplus) * at);
                purse->SetText(foundation::NumberFormatter::ToSpacedThousandString(cash - surplus + paid));
            }};
    }
}

void RewardCard::Sort(economy::OpenedItems& rewards)
{
    // Leaders get the key 0 and come before boosts with a positive multiplier, which follow from
    // weak to strong. Being stable, the sort keeps equal ones in the order they came.
    std::ranges::stable_sort(rewards, {}, [](const auto& reward) {
        const economy::CatalogItem& entry =
            economy::CatalogDatabase::Instance().GetCatalogItem(reward.itemId);
        return IsLeader(entry) ? 0.0f : static_cast<float>(entry.Get<economy::IncomeBoost>().multiplier);
    });
}

} // namespace ui
