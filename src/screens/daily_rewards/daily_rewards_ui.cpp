#include "screens/daily_rewards/daily_rewards_ui.h"

#include "core/session.h"
#include "economy/player/player.h"
#include "economy/tables/database_assets.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/command_table/full_page.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/ui_fake_particles.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(DailyRewardsUI);

using economy::Player;

namespace {

/// The end of a week takes the whole width, the last days of the month share theirs.
const char* CardFor(int day)
{
    return day == 7 || day == 14 || day == 21 || day == 30 ? "widgets/DayCardWide"
           : day == 28 || day == 29                        ? "widgets/DayCardHalf"
                                                           : "widgets/DayCard";
}

void Show(const economy::DailyRewardPrizeSummary& prize)
{
    economy::IEarnedFeedback& feedback = *economy::Context().feedback;
    if (const auto* currency = std::get_if<economy::Currency>(&prize)) {
        feedback.ShowCurrency(*currency);
    } else if (const auto* box = std::get_if<economy::OpenedLootBox>(&prize)) {
        feedback.ShowLootBox(box->itemId, box->contents);
    } else {
        feedback.ShowCatalogItem(std::get<economy::EarnedItem>(prize).itemId, 1);
    }
}

} // namespace

void DailyRewardsUI::OnEnable()
{
    if (!core::GameSession::Current()) {
        return;
    }
    if (cards.empty()) {
        MakeCards();
    }
    subscriptions += Player::Current().rewards.OnDailyRewardObtained.Subscribe([this](int) { Refresh(); });
    Refresh();
    Start([this]() -> engine::Routine {
        co_await engine::NextFrame; // every page opens at its top
        constexpr int row = 3;
        constexpr float glow = 20;
        const int current = Player::Current().rewards.CurrentDailyRewardIndex();
        if (current >= row) {
            BaseFullscreenUI::ScrollTo(*cards[static_cast<std::size_t>(current)]->Owner().rect, glow);
        }
    });
}

void DailyRewardsUI::MakeCards()
{
    for (const economy::DailyReward& reward :
         economy::JsonDatabase<economy::DailyRewardDatabase>().dailyRewards) {
        engine::Object& made = engine::ui::Templates::Make(CardFor(reward.day), days.Get());
        made.SetName(fmt::format("Day{}", reward.day));
        DailyRewardCard& card = *made.Get<DailyRewardCard>();
        card.Setup(reward);
        card.Card().OnClick.Always([&card] { Collect(card); });
        cards.emplace_back(&card);
    }
}

void DailyRewardsUI::Refresh()
{
    using enum DailyRewardCard::State;
    economy::Rewards& rewards = Player::Current().rewards;
    const int current = rewards.CurrentDailyRewardIndex();
    for (int i = 0; i < static_cast<int>(cards.size()); ++i) {
        cards[static_cast<std::size_t>(i)]->SetState(i < current                   ? Past
                                                     : i > current                 ? Future
                                                     : rewards.IsRewardAvailable() ? Ready
                                                                                   : Next);
    }
    waiting.Stop();
    waiting = Start(WaitForReward());
}

engine::Routine DailyRewardsUI::WaitForReward()
{
    // Looks again and again, since the player may set his phone's clock.
    economy::Rewards& rewards = Player::Current().rewards;
    if (!rewards.IsRewardAvailable()) {
        do {
            co_await engine::RealSeconds{1};
        } while (!rewards.IsRewardAvailable());
        Refresh();
    }
}

void DailyRewardsUI::Collect(const DailyRewardCard& card)
{
    const auto given = Player::Current().rewards.ClaimDailyReward(PositionOf(*card.Owner().rect));
    if (!given.empty()) {
        PlaySound(Sound::GainHardCurrency);
    }
    for (const economy::DailyRewardPrizeSummary& prize : given) {
        Show(prize);
    }
}

} // namespace ui
