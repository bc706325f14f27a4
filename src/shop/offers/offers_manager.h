#pragma once

#include "shop/offers/bundle_reminder_offer.h"
#include "shop/offers/monitored_offer.h"
#include "shop/offers/no_ads_offer.h"
#include "shop/offers/piggy_bank_offer.h"
#include "shop/offers/regional_bundle_offer.h"

#include <array>

namespace shop {

/// Everything that the game proposes by itself.
class OffersManager {
public:
    explicit OffersManager(core::OffersModel& model);

    PiggyBankOffer piggyBank;
    RegionalBundleOffer regionalBundles;
    BundleReminderOffer bundleReminder;
    MonitoredOffer deal;
    NoAdsOffer noAds;

    /// The most urgent first.
    const std::array<IOffer*, 5> all{&noAds, &deal, &regionalBundles, &piggyBank, &bundleReminder};

    /// Once the remote values of today are there, and the store.
    void Start();
    bool HasStarted() const { return hasStarted; }
    /// The one that opens by itself now, for who has the quiet to look at it; mostly none. They share one
    /// rhythm, that of the deals: what has to wait for it, or for the quiet, keeps its turn.
    IOffer* TakeNext() const;
    /// For developers: forgets all pauses, and looks anew.
    void Reset();

private:
    bool hasStarted = false;
    engine::Subscriptions waiting;
};

} // namespace shop
