#include "ui/ads/visitor_offer_ui.h"

#include "core/by_type.h"
#include "economy/player/player.h"
#include "foundation/data/enum.h"
#include "foundation/settings/tuning.h"
#include "foundation/text/localization.h"
#include "services/ads/ad_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"

namespace ui {

using foundation::Translate;

void VisitorOfferUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Get", getButton);
    parts.Bind("Buy", currencyButton);
    parts.Bind("Close", closeButton);
}

void VisitorOfferUI::OnCreate()
{
    getButton->Button().OnClick.Always([this] { offer.isFree ? Take() : TakeForAd(); });
    currencyButton->Owner().Get<engine::ui::Button>()->OnClick.Always([this] { TakeForPrice(*offer.price); });
    closeButton->OnClick.Always([this] { Close(); });
}

void VisitorOfferUI::Show(boosts::Actor& met, const Offer& made)
{
    offer = made;
    visitor = met;
    revealing.End();
    waiting = met.interaction.Hold();
    BeginOffer();
    if (offer.price) {
        currencyButton->SetCost(offer.price->cost);
    }
    currencyButton->Owner().SetActive(offer.price && !offer.isFree);
    getButton->Setup(Translate("Main/generic_watch"),
                     offer.isFree ? Translate("Main/bonus_reward_free_button") : "");
    getButton->SetAutoUpdate(!offer.isFree);
    if (offer.isFree) {
        getButton->SetFreeState();
    }
    Open();
    // Whoever taps on and on doesn't close it unseen.
    Start([lock =
               std::make_shared<engine::Lock>(closeButton->Owner().rect->locks.Hold())]() -> engine::Routine {
        co_await engine::Seconds{1};
        lock->End();
    });
}

bool VisitorOfferUI::Give(Payment payment)
{
    if (payment == Payment::Price && !offer.price->cost.Spend()) {
        return false;
    }
    if (visitor) {
        visitor->claimed = true;
    }
    Reward();
    economy::Player::Current().EarnAdCurrency(foundation::Settings::AdCurrencySettings::CurrencyEarnPerAd,
                                              offer.adSource);
    return true;
}

void VisitorOfferUI::PlayAd(std::function<void()> rewarded)
{
    core::Get<services::AdManager>().ShowRewardedAd(
        services::AdType::Rewarded, std::string(foundation::EnumName(offer.adSource)), std::move(rewarded));
}

void VisitorOfferUI::OnClosed()
{
    AdOfferUI::OnClosed();
    // He goes when the player can see him again.
    ItemEarnedFeedback& reveal = FeedbackManager::Current()->ItemEarned();
    if (reveal.IsOpen()) {
        revealing = reveal.OnPrizesDepleted.Subscribe([this] { waiting.End(); });
    } else {
        waiting.End();
    }
}

} // namespace ui
