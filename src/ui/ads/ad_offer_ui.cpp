#include "ui/ads/ad_offer_ui.h"

#include "core/by_type.h"
#include "economy/game_context.h"
#include "engine/ui/rect.h"
#include "services/ads/ad_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/popups/currency_confirmation_ui.h"

namespace ui {

void AdOfferUI::OnDisable()
{
    OverlayedCloseableUI::OnDisable();
    ChooseAgain();
}

void AdOfferUI::BeginOffer()
{
    ++offer;
    taken = false;
    ChooseAgain();
}

void AdOfferUI::Take(Payment payment)
{
    if (taken) {
        return;
    }
    taken = true;
    taken = Give(payment);
    ChooseAgain();
    if (taken) {
        Close();
    }
}

void AdOfferUI::TakeForAd()
{
    if (taken || choosing) {
        return;
    }
    choosing = Owner().rect->locks.Hold();
    Start(GoOnAfterAd());
    PlayAd([self = engine::Ref(this), asked = offer] {
        if (self && self->offer == asked) {
            self->Take(Payment::Ad);
        }
    });
}

engine::Routine AdOfferUI::GoOnAfterAd()
{
    co_await engine::Seconds{1}; // it takes a moment to open
    co_await engine::Until{[] { return !core::Get<services::AdManager>().IsShowing(); }};
    ChooseAgain();
}

void AdOfferUI::TakeForPrice(const Price& price)
{
    if (taken || choosing) {
        return;
    }
    choosing = Owner().rect->locks.Hold();
    PersistentUI::Current()->Find<CurrencyConfirmationUI>()->ShowConfirmation(
        price.title, price.body, [cost = price.cost] { return cost; },
        [this, price] {
            Take(Payment::Price);
            if (taken) {
                economy::Context().hardCurrencySpent(price.source, price.cost.IntValue());
            }
        },
        [this] { ChooseAgain(); },
        [this] {
            ChooseAgain();
            LeaveForMoney();
        });
}

void AdOfferUI::CloseAfter(int seconds)
{
    Start(CountDown(seconds));
}

engine::Routine AdOfferUI::CountDown(int seconds)
{
    while (seconds >= 0) {
        ShowTimeLeft(seconds);
        co_await engine::Seconds{1};
        if (!choosing) {
            --seconds;
        }
    }
    Close();
}

} // namespace ui
