/*
 * Watches how many ads the player finishes or dismisses, and offers a game without them once there
 * were enough. Trigger unlocks the offer for good, IsOn tells whether it can be had now, and
 * Evaluate marks a popup as due, which waits until TakeTurn is called.
 */
#include "shop/offers/no_ads_offer.h"

#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/items/item_ids.h"
#include "economy/openings.h"
#include "economy/player/player.h"
#include "economy/remote_settings.h"
#include "engine/scene/now.h"
#include "services/ads/ad_manager.h"
#include "services/play_statistics.h"
#include "shop/iap_manager.h"

#include <utility>

namespace shop {

namespace NoAdsSettings = economy::RemoteSettings::Offers::NoAdsOffer;

void NoAdsOffer::Enable()
{
    subscriptions.Clear();
    subscriptions += core::Get<services::AdManager>().OnAdFinish.Subscribe([this] {
        ++closedAds;
        Evaluate();
    });
    subscriptions += core::Get<services::PlayStatistics>().OnAdDismissed.Subscribe([this] {
        // Dismissed ads only help to bring about the first popup; later ones follow the finished
        // ads.
        if (!model.hasTriggeredPopup) {
            Evaluate();
        }
    });
    // Going and coming back both begin a new visit, in which one more popup may open.
    subscriptions +=
        core::ApplicationSession::Current()->OnPause.Subscribe([this](bool) { wasSeen = false; });
    // No popup falls due here; that waits for the next ad.
    Trigger();
}

void NoAdsOffer::Trigger()
{
    const core::AnalyticsModel& counts = core::Get<services::PlayStatistics>().Model();
    // Once set, it stays set, though closedAds starts from 0 in each run.
    model.hasTriggeredOffer = model.hasTriggeredOffer ||
                              closedAds >= NoAdsSettings::SessionAdsToTrigger.Value() ||
                              counts.totalAdsDismissed >= NoAdsSettings::DismissToTrigger.Value();
}

void NoAdsOffer::Evaluate()
{
    Trigger();
    isDue = isDue || (!wasSeen && IsOn() && IsTimeForPopup());
}

bool NoAdsOffer::TakeTurn()
{
    if (!std::exchange(isDue, false) || !IsOn()) { // he may have bought it since
        return false;
    }
    wasSeen = true;
    // From here on IsTimeForPopup uses the later rhythm.
    model.hasTriggeredPopup = true;
    model.lastOfferDate = engine::UtcNow();
    return true;
}

bool NoAdsOffer::IsOn() const
{
    const IAPManager& iap = core::Get<IAPManager>();
    return model.hasTriggeredOffer && NoAdsSettings::EnableOffer.Value() &&
           economy::IsOpen(economy::Opening::NoAdsOffer) &&
           !economy::Player::Current().inventory.HasItem(economy::ItemIds::NoAds) && iap.IsAvailable() &&
           iap.IsOnSale(ProductIds::NoAds);
}

bool NoAdsOffer::IsTimeForPopup() const
{
    constexpr int fromThenOn = 10;
    constexpr int every = 6;
    const int watched = core::Get<services::PlayStatistics>().Model().totalAdsWatched;
    // After the first popup the total has to be a multiple of 6 from 10 on: 12, 18, 24.
    return model.hasTriggeredPopup ? watched >= fromThenOn && watched % every == 0
                                   : watched >= NoAdsSettings::SessionAdsToTrigger.Value();
}

} // namespace shop
