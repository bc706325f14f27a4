/*
 * Keeps a few badges on the screen for the offers that are on, and opens offers unasked at good
 * moments. Connect ties each offer to its badge and to the function that opens it, which serves
 * both a tap and OpenNext. Two routines run from there: Follow redraws the badges every second
 * while they are enabled, and AwaitMoments runs apart from them on the session's runner.
 */
#include "screens/offers/offer_badges_ui.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/openings.h"
#include "economy/player/player.h"
#include "engine/scene/now.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "engine/ui/registry.h"
#include "foundation/data/enum.h"
#include "foundation/format/value_format.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/text/time_format.h"
#include "screens/offers/good_moment.h"
#include "screens/offers/offer_popup.h"
#include "shop/analytics.h"
#include "shop/offers/offers_manager.h"
#include "ui/command_table/shop.h"
#include "ui/hud/stage_over_game.h"
#include "ui/looks/item_picture.h"
#include "ui/popups/quiet_moments.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(OfferBadgesUI);

namespace {

// Further offers wait until one before them is over.
constexpr int MostAtOnce = 3;

template <class Popup>
Popup& Find()
{
    return *PersistentUI::Current()->Find<Popup>();
}

void OpenDeal()
{
    using Deal = shop::MonitoredOffer::Deal;
    // Asked at the tap, because the deal may have changed or ended since the badge was last drawn.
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
    // The order of these calls is the order of the badges, and so decides who gets a place in
    // Refresh when more offers are on than fit.
    Add("NoAds", offers.noAds, [] { Find<NoAdsOfferUI>().Show(); });
    // A function rather than a fixed picture, as the running deal changes. It is set on the entry
    // that Add returns, before the next Add can move it.
    Add("Deal", offers.deal, OpenDeal).picture = [&offers] {
        const bool isItem = offers.deal.Running() == shop::MonitoredOffer::Deal::Item;
        return isItem ? ItemPicture(offers.deal.Item().item.itemId) : "3d/pack_deal";
    };
    Add("Region", offers.regionalBundles, [] { Find<BundleOfferUI>().Show(); }).picture = [] {
        return PlanetPicture(core::GameSession::Current()->HighestHangar());
    };
    // This offer and the reminder count as accepted as soon as they are opened, whether by a tap
    // or by OpenNext.
    Add("PiggyBank", offers.piggyBank, [&offers] {
        Find<PiggyBankOfferUI>().Show();
        offers.piggyBank.Accept();
    });
    Add("Reminder", offers.bundleReminder, [&offers] {
        Shop::Open(Shop::Section::IncomeBoosts);
        offers.bundleReminder.Accept();
    });
    // Also while the badges are out of sight
    core::GameSession::Current()->Context().Get<foundation::CoroutineRunner>()->Start(AwaitMoments(this));
    // Last, so that the first Refresh finds every badge in place.
    Owner().SetActive(true);
}

OfferBadgesUI::Badge& OfferBadgesUI::Add(const char* name, shop::IOffer& offer,
                                         const std::function<void()>& open)
{
    engine::Object& object = *Owner().Child(name);
    // The handler holds the offer and the function, not the entry in the badges, which may move as
    // more are added. Refresh follows at once, so a badge whose offer has just ended doesn't
    // linger until the next second.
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
    // Asking every second moves the countdowns on, and also notices a lost connection or an ended
    // offer, which nothing here subscribes to.
    for (;;) {
        Refresh();
        co_await engine::RealSeconds{1};
    }
}

engine::Routine OfferBadgesUI::AwaitMoments(engine::Ref<OfferBadgesUI> self)
{
    // The routine isn't tied to this component, so it holds a Ref and ends when that is empty. The
    // moment lives as long as the loop, since it counts the seconds of rest from one call to the
    // next.
    for (GoodMoment moment; self; co_await engine::RealSeconds{1}) {
        if (moment.IsNow()) {
            // The badges may be gone by the time the quiet moment comes, so the Ref is checked
            // again.
            QuietMoments::Await([self] {
                if (self) {
                    self->OpenNext();
                }
            });
        }
    }
}

void OfferBadgesUI::OpenNext() const
{
    if (const shop::IOffer* next = core::Get<shop::OffersManager>().TakeNext()) {
        // Every offer that TakeNext can return needs a badge from Connect, as the search result is
        // used unchecked. Opening it this way isn't counted as a click on the badge.
        std::ranges::find(badges, next, &Badge::offer)->open();
    }
}

void OfferBadgesUI::Refresh()
{
    const auto* connection = core::Find<foundation::ConnectionVerifier>();
    // The number of places left to give out. 0 hides every badge: before the offers have started,
    // before badges are open to the player, or without a connection. If there is no verifier, the
    // connection is taken as given.
    int free = core::Get<shop::OffersManager>().HasStarted() &&
                       economy::IsOpen(economy::Opening::OfferBadges) &&
                       (!connection || connection->HasConnection())
                   ? MostAtOnce
                   : 0;
    for (const Badge& badge : badges) {
        // Only offers that are on use up a place: if the second of five is off, the first, third
        // and fourth are shown and the fifth is not.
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
    // A badge without this function keeps the icon it has.
    if (badge.picture) {
        badge.object->Child("Icon")->Get<engine::ui::Picture>()->SetSource(badge.picture());
    }
    if (const auto time = badge.offer->Time()) {
        // Held at zero, so an offer just past its end doesn't show a negative time.
        const engine::TimeSpan left = std::max(time->end - engine::UtcNow(), engine::TimeSpan::Zero);
        // The share of time still left, so the ring shrinks: 6 of 24 hours give 0.25.
        badge.ring->look.sweep = static_cast<float>(left / time->length);
        badge.ring->Refresh();
        badge.note->SetText(foundation::TimeFormatter::Format(left));
    } else if (badge.offer->Type() == shop::OfferType::PiggyBank) {
        // With no time to count down, the note tells what the piggy bank holds by now.
        badge.note->SetText(foundation::NumberFormatter::ToSpacedThousandString(
            economy::Player::Current().piggyBank.CurrentReward()));
    }
}

} // namespace ui
