/*
 * Fills the cards for boosts: running ones, batteries that the player owns, and permanent ones.
 * The first two leave colours and icon to a shared element on the same object and add their own
 * texts. A running boost counts its time down by itself, while a tap on a battery leads through a
 * question, unless that is switched off, to the inventory. Setup has to come before such a card is
 * used, as it supplies the boost or battery that the other methods read.
 */
#include "screens/boost_hub/boost_cards.h"

#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/box.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/time_format.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/looks/palette.h"
#include "ui/popups/item_confirmation_ui.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

namespace ui {

using economy::IncomeBoost;
using foundation::TimeFormatter::Format;

REGISTER_COMPONENT(IncomeBoostElementUI);
REGISTER_COMPONENT(ActiveBoostUI);
REGISTER_COMPONENT(BatteryCollectionEntryUI);
REGISTER_COMPONENT(PermanentBoostElementUI);

// Changes the look of the box on this object and then calls Refresh for the new colours.
void IncomeBoostElementUI::Setup(std::string_view boostId, float multiplier)
{
    const Palette palette = BoostPalette(boostId);
    auto& card = *Owner().Get<engine::ui::Box>();
    card.look.face = {palette.detail, palette.background};
    card.look.edge = palette.colour;
    card.look.lipColour = palette.outerFrame;
    card.Refresh();
    icon->ShowBoost(boostId, multiplier);
}

void ActiveBoostUI::Bind(engine::ui::Parts& parts)
{
    element = Owner().Get<IncomeBoostElementUI>();
    parts.Bind("Duration", duration);
}

void ActiveBoostUI::Setup(std::shared_ptr<boosts::IncomeBoostActivation> shown)
{
    boost = std::move(shown);
    element->Setup(boost->id, boost->multiplier);
    ShowTimeLeft();
}

void ActiveBoostUI::OnEnable()
{
    Start(CountDown());
}

// Waits before it shows, since Setup has shown the first value itself. This also leaves a card
// that is enabled just before its Setup a second to get the boost that ShowTimeLeft reads.
engine::Routine ActiveBoostUI::CountDown()
{
    for (;;) {
        co_await engine::Seconds{1};
        ShowTimeLeft();
    }
}

void ActiveBoostUI::ShowTimeLeft()
{
    // Nothing runs out while an ad is playing, and yet time goes by.
    duration->SetText(Format(std::max(boosts::TimeLeft(*boost), engine::TimeSpan::Zero)));
}

void BatteryCollectionEntryUI::Bind(engine::ui::Parts& parts)
{
    element = Owner().Get<IncomeBoostElementUI>();
    parts.Bind("Duration", duration);
    parts.Bind("Count", quantity);
}

void BatteryCollectionEntryUI::OnCreate()
{
    // Subscribed once, at creation. The battery is looked up at the tap, so a later Setup with
    // another one needs no new subscription.
    Owner().Get<engine::ui::Button>()->OnClick.Always([this] { PromptActivateBoost(); });
}

void BatteryCollectionEntryUI::Setup(economy::ItemReference shown)
{
    battery = std::move(shown);
    const auto& boost =
        economy::CatalogDatabase::Instance().GetCatalogItem(battery->itemId).Get<IncomeBoost>();
    element->Setup(battery->itemId, boost.multiplier);
    // A permanent boost has no number of seconds to show, so its text comes from the boost itself.
    duration->SetText(boost.IsPermanent()
                          ? boosts::FormattedDuration(boost)
                          : foundation::TimeFormatter::FormatSingleUnit(static_cast<double>(boost.duration)));
    quantity->SetText(fmt::format("x{}", battery->remainingUses));
}

void BatteryCollectionEntryUI::PromptActivateBoost()
{
    if (!withoutQuestion.IsHeld()) {
        // The card may show another battery by the time of the answer.
        PersistentUI::Current()->Find<ItemConfirmationUI>()->ShowConfirmation(
            battery->itemId, [item = battery] { ActivateBoost(item); });
    } else {
        ActivateBoost(battery);
    }
}

// Static, so that the stored answer to the question holds just the item and doesn't need the card,
// which may be gone by then.
void BatteryCollectionEntryUI::ActivateBoost(const economy::ItemReference& item)
{
    // The sound is kept for a battery that the inventory did apply.
    if (economy::Player::Current().inventory.ApplyIncomeBoost(item)) {
        PlaySound(Sound::BoostButton);
    }
}

void PermanentBoostElementUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Icon", icon);
    parts.Bind("ItemName", itemName);
    parts.Bind("ForSale", forSale);
}

// The permanent production boost is known to the boost manager; other items are looked up in the
// inventory.
bool PermanentBoostElementUI::HasItem() const
{
    return item == economy::ItemIds::PermanentBoost
               ? core::Get<boosts::IncomeBoostManager>().HasPermanentProductionBoost()
               : economy::Player::Current().inventory.HasItem(item);
}

// Ownership is read here alone, so a purchase shows when the card is next enabled. An owned boost
// can't be tapped.
void PermanentBoostElementUI::OnEnable()
{
    const bool owned = HasItem();
    icon->ShowItem(item);
    itemName->SetText(economy::CatalogDatabase::Instance().GetCatalogItem(item).LocalizedName());
    forSale->SetActive(!owned);
    engine::ui::ApplyStyle(Owner(), owned ? "boostOwned" : "boostForSale");
    Owner().Get<engine::ui::Button>()->SetInteractable(!owned);
}

} // namespace ui
