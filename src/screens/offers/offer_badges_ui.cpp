#include "screens/offers/offer_badges_ui.h"

#include "boosts/incidents/incident_manager.h"
#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/openings.h"
#include "economy/player/player.h"
#include "engine/scene/now.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "engine/ui/touch.h"
#include "foundation/data/enum.h"
#include "foundation/format/value_format.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/text/time_format.h"
#include "screens/offers/offer_popup.h"
#include "shop/analytics.h"
#include "shop/offers/offers_manager.h"
#include "ui/command_table/shop.h"
#include "ui/framework/closeable_ui_manager.h"
#include "ui/hud/stage_over_game.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/quiet_moments.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(OfferBadgesUI);

namespace {

constexpr int MostAtOnce = 3;

template <class Popup>
Popup& Find()
{
    return *PersistentUI::Current()->Find<Popup>();
}

/// By an incident, a lesson, a gift that is being handed over, or whatever lies over the game.
bool IsPlayerNeeded(const core::GameInfo& hangar)
{
    return QuietMoments::IsTaken() || core::Tutorial().IsTeaching() ||
           CloseableUIManager::Current()->backKeyLocks.IsHeld() ||
           core::Get<boosts::IncidentManager>().Find(hangar.HangarId());
}

void OpenDeal()
{
    using Deal = shop::MonitoredOffer::Deal;
    switch (core::Get<shop::OffersManager>().deal.Running()) {
    case Deal::Item:
        return Find<ItemOfferUI>().ShowDeal();
    case Deal::Bundle:
        return Find<BundleOfferUI>().ShowDeal();
    case Deal::PiggyBank:
        return Find<PiggyBankOfferUI>().ShowDeal();
    case Deal::None:
        return; // its badge was about to go
    }
}

} // namespace

void OfferBadgesUI::Connect(PersistentUI&)
{
    shop::OffersManager& offers = core::Get<shop::OffersManager>();
    Add("NoAds", offers.noAds, [] { Find<NoAdsOfferUI>().Show(); });
    Add("Deal", offers.deal, OpenDeal).picture = [&offers] {
        const bool isItem = offers.deal.Running() == shop::MonitoredOffer::Deal::Item;
        return isItem ? ItemPicture(offers.deal.Item().item.itemId) : "3d/pack_deal";
    };
    Add("Region", offers.regionalBundles, [] { Find<BundleOfferUI>().Show(); }).picture = [] {
        return PlanetPicture(core::GameSession::Current()->HighestHangar());
    };
    Add("PiggyBank", offers.piggyBank, [&offers] {
        Find<PiggyBankOfferUI>().Show();
        offers.piggyBank.Accept();
    });
    Add("Reminder", offers.bundleReminder, [&offers] {
        Shop::Open(Shop::Section::IncomeBoosts);
        offers.bundleReminder.Accept();
    });
    subscriptions += engine::input::Touches::Get().OnEnd.Subscribe(
        [this](const engine::input::Touch&) { lastTouch = engine::RealNow(); });
    Owner().SetActive(true);
}

OfferBadgesUI::Badge& OfferBadgesUI::Add(const char* name, shop::IOffer& offer,
                                         const std::function<void()>& open)
{
    engine::Object& object = *Owner().Child(name);
    object.Get<engine::ui::Button>()->OnClick.Always([this, &offer, open] {
        shop::Analytics::BadgeClick(foundation::EnumName(offer.Type()));
        open();
        Refresh();
    });
    return badges.emplace_back(Badge{&offer, object, object.Child("Ring")->Get<engine::ui::Box>(),
                                     object.Child("Note")->Get<engine::ui::Text>(), open});
}

void OfferBadgesUI::OnEnable()
{
    Start(Follow());
}

engine::Routine OfferBadgesUI::Follow()
{
    for (;;) {
        Refresh();
        if (IsGoodMoment()) {
            QuietMoments::Await([self = engine::Ref(this)] {
                if (self) {
                    self->OpenNext();
                }
            });
        }
        co_await engine::RealSeconds{1};
    }
}

// He has just come in, or stands back and looks; and nothing has interrupted him for a while.
bool OfferBadgesUI::IsGoodMoment()
{
    constexpr double aLook = 3;
    constexpr double aWhile = 10;
    const core::HangarSession* hangar = core::HangarSession::Current();
    if (!hangar || IsPlayerNeeded(hangar->Info())) {
        lastEvent = engine::RealNow();
        return false;
    }
    return engine::RealNow() >= lastEvent + aWhile && engine::RealNow() >= lastTouch + aLook &&
           QuietMoments::IsNow() && !CloseableUIManager::Current()->AnyCloseableOpen() &&
           hangar->Info().GetUnlockedFloorCount() > 0; // crews are at work
}

void OfferBadgesUI::OpenNext()
{
    if (const shop::IOffer* next = core::Get<shop::OffersManager>().TakeNext()) {
        std::ranges::find(badges, next, &Badge::offer)->open();
    }
}

void OfferBadgesUI::Refresh()
{
    const auto* connection = core::Find<foundation::ConnectionVerifier>();
    int free = core::Get<shop::OffersManager>().HasStarted() &&
                       economy::IsOpen(economy::Opening::OfferBadges) &&
                       (!connection || connection->HasConnection())
                   ? MostAtOnce
                   : 0;
    for (const Badge& badge : badges) {
        const bool isShown = free > 0 && badge.offer->IsOn();
        badge.object->SetActive(isShown);
        if (isShown) {
            --free;
            Show(badge);
        }
    }
}

void OfferBadgesUI::Show(const Badge& badge)
{
    if (badge.picture) {
        badge.object->Child("Icon")->Get<engine::ui::Picture>()->SetSource(badge.picture());
    }
    if (const auto time = badge.offer->Time()) {
        const engine::TimeSpan left = std::max(time->end - engine::UtcNow(), engine::TimeSpan::Zero);
        badge.ring->look.sweep = static_cast<float>(left / time->length);
        badge.ring->Refresh();
        badge.note->SetText(foundation::TimeFormatter::Format(left));
    } else if (badge.offer->Type() == shop::OfferType::PiggyBank) {
        badge.note->SetText(foundation::NumberFormatter::ToSpacedThousandString(
            economy::Player::Current().piggyBank.CurrentReward()));
    }
}

} // namespace ui
