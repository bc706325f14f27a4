#include "ui/feedback/item_earned_feedback.h"

#include "economy/items/catalog.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/base/log.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "production/launch/is_launching.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/hud/stage_over_game.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/product_look.h"

#include <fmt/format.h>

#include <algorithm>
#include <exception>
#include <stdexcept>
#include <utility>

namespace ui {

REGISTER_COMPONENT(ItemEarnedFeedback);

using economy::CatalogDatabase;
using economy::CatalogItem;
using foundation::FormatText;
using foundation::Translate;

namespace {

constexpr double TimeToSee = 1; // nobody taps away what he hasn't seen
constexpr std::string_view LeaderCardsBox = economy::ItemIds::SuperMissionLootBox;

/// A launch needs the player's eyes and fingers: he may have begun it right after he earned something.
bool CanReveal()
{
    return !StageOverGame::IsOpen() && !production::IsLaunching();
}

std::string YouGot(std::string what)
{
    std::ranges::replace(what, '\n', ' ');
    return FormatText(Translate("Main/crate_open_summary"), fmt::format("<color=#FFF000>{}</color>", what));
}

} // namespace

void ItemEarnedFeedback::Bind(engine::ui::Parts& parts)
{
    parts.Bind("AnimationContainer", container);
    parts.Bind("Panel", panel);
    parts.Bind("Continue", tapToContinue);
    parts.Bind("ItemName", itemName);
    parts.Bind("CloseButton", touchArea);
    parts.Bind("Icon", icon);
}

void ItemEarnedFeedback::OnCreate()
{
    subscriptions += touchArea->OnClick.Subscribe([this] { Close(); });
    before = std::exchange(economy::Context().feedback, this);
}

void ItemEarnedFeedback::OnDestroy()
{
    economy::Context().feedback = before;
}

bool ItemEarnedFeedback::IsOpen() const
{
    return showing && !StageOverGame::IsOpen();
}

// What there is to show

void ItemEarnedFeedback::ShowCurrency(const economy::Currency& currency)
{
    Show({.fill = [this, currency] {
        icon->ShowCurrency(currency);
        return YouGot("+" + currency.ToString());
    }});
}

void ItemEarnedFeedback::ShowPackage(std::string_view productId, int hardCurrency)
{
    Show({.fill = [this, id = std::string(productId), hardCurrency] {
        icon->ShowPicture(ProductPicture({.id = id}));
        return YouGot("+" + economy::Currency(hardCurrency, core::CurrencyType::Hard).ToString());
    }});
}

void ItemEarnedFeedback::ShowCatalogItem(std::string_view itemId, int count)
{
    const CatalogItem& item = CatalogDatabase::Instance().GetCatalogItem(itemId);
    if (item.Class() == economy::ItemClass::LootBox) {
        throw std::invalid_argument("To open lootbox use ShowLootBox");
    }
    Show({.fill = [this, &item, count] {
        icon->ShowItem(item.ItemId());
        std::string name = item.LocalizedName(); // a battery's is how long it lasts
        if (item.Class() == economy::ItemClass::IncomeBoost &&
            item.ItemId() != economy::ItemIds::PermanentBoost) {
            name += " " + Translate("Main/boost_item_battery");
        }
        return YouGot(count == 1 ? name : fmt::format("x{} {}", count, name));
    }});
}

void ItemEarnedFeedback::ShowSuperWorker(std::string_view leaderId, int cards)
{
    const economy::ItemReference owned = economy::Player::Current().inventory.FindByItemId(leaderId);
    if (!owned) {
        throw std::invalid_argument(fmt::format("there are no cards of {} to show", leaderId));
    }
    ShowSuperWorkerAsLootBox({{std::string(leaderId), cards, static_cast<int>(owned->remainingUses)}});
}

void ItemEarnedFeedback::ShowSuperWorkerAsLootBox(const economy::OpenedItems& cards)
{
    Show({.fill =
              [this, cards] {
                  if (cards.size() == 1) {
                      const auto& [leader, count, owned] = cards.front();
                      icon->ShowItem(LeaderCardsBox);
                      return YouGot(fmt::format(
                          "{} x{}", CatalogDatabase::Instance().GetCatalogItem(leader).LocalizedName(),
                          count));
                  }
                  int all = 0;
                  for (const economy::OpenedItem& leader : cards) {
                      all += leader.count;
                  }
                  icon->ShowPicture("3d/leader_cards");
                  return YouGot(FormatText(Translate("Main/leader_cards_amount"), fmt::format("x{}", all)));
              },
          .boxId = std::string(LeaderCardsBox),
          .contents = cards});
}

void ItemEarnedFeedback::ShowLootBox(std::string_view boxId, const economy::OpenedItems& contents)
{
    Show({.fill =
              [this, box = std::string(boxId)] {
                  const CatalogItem& chest = CatalogDatabase::Instance().GetCatalogItem(box);
                  icon->ShowItem(box);
                  return YouGot(chest.LocalizedName());
              },
          .boxId = std::string(boxId),
          .contents = contents});
}

void ItemEarnedFeedback::ShowSeasonPass()
{
    Show({.fill = [this] {
        icon->ShowPicture("3d/season_pass");
        return YouGot(Translate("Main/liveops_season_pass_name"));
    }});
}

void ItemEarnedFeedback::ShowMultiplier(std::string_view boostId, float multiplier)
{
    Show({.fill = [this, id = std::string(boostId), multiplier] {
        icon->ShowBoost(id, multiplier);
        return FormatText(Translate("Main/main_ui_production"), multiplier);
    }});
}

void ItemEarnedFeedback::ShowLeaderUnlocked(std::string_view leaderId)
{
    const CatalogItem& leader = CatalogDatabase::Instance().GetCatalogItem(leaderId);
    Show({.fill = [this, &leader] {
        icon->ShowPicture(ItemPicture(leader.ItemId()) + "_big"); // from head to foot
        return FormatText(Translate("Main/earned_leader"), leader.LocalizedName());
    }});
}

void ItemEarnedFeedback::ShowResearchUnlocked()
{
    Show({.fill = [this] {
        icon->ShowPicture("flask");
        return Translate("Main/earned_research");
    }});
}

void ItemEarnedFeedback::ShowChallengeUnlocked()
{
    Show({.fill = [this] {
        icon->ShowPicture("missions");
        return Translate("Main/earned_challenge");
    }});
}

// One after the other

void ItemEarnedFeedback::Show(ItemEarned earned)
{
    queue.push_back(std::move(earned));
    if (!showing) {
        showing = Start(ShowQueue());
    }
}

engine::Routine ItemEarnedFeedback::ShowQueue()
{
    while (!queue.empty()) {
        if (!CanReveal()) {
            co_await engine::Until{CanReveal};
        }
        const ItemEarned earned = std::move(queue.front());
        queue.pop_front();
        try {
            co_await Reveal(earned);
        } catch (const std::exception& error) {
            // The player has it anyway; the others wait to be seen.
            engine::Log::Error("Failed to show what was earned: {}", error.what());
        }
        if (queue.empty() && container->IsActiveSelf()) {
            co_await engine::ui::Fade(container->rect, 0, 0.12);
        }
        container->SetActive(false);
    }
    showing = {};
    OnPrizesDepleted();
}

engine::Routine ItemEarnedFeedback::Reveal(const ItemEarned& earned)
{
    itemName->SetText(earned.fill());
    tapToContinue->SetActive(false);
    PlaySound(Sound::ConfettiFired);
    PlaySound(Sound::ReceiveLootbox);
    container->rect->SetAlpha(1);
    container->SetActive(true);
    Start(engine::ui::OpenPopup(panel->rect));
    co_await engine::Seconds{TimeToSee};
    tapToContinue->SetActive(true);
    isClosing = false;
    co_await engine::Until{[this] { return isClosing; }};
    if (!earned.boxId.empty() && openLootBox) {
        container->SetActive(false);
        openLootBox(earned.boxId, earned.contents);
        co_await engine::Until{[] { return !StageOverGame::IsOpen(); }};
    }
}

} // namespace ui
