/*
 * Enables the offers once the remote values and the store are there, then hands out their popups
 * one at a time.
 */
#include "shop/offers/offers_manager.h"

#include "core/by_type.h"
#include "services/remote_config/remote_config_manager.h"
#include "shop/iap_manager.h"

#include <algorithm>

namespace shop {

// The deal keeps a reference to the piggy bank, which therefore has to be declared before it.
OffersManager::OffersManager(core::OffersModel& model)
    : piggyBank(model.piggyBankOfferModel),
      regionalBundles(model.regionalBundleOfferModel),
      bundleReminder(model.bundleReminderOfferModel),
      deal(model.monitoredOfferManagerModel, piggyBank),
      noAds(model.noAdsOfferModel)
{
}

void OffersManager::Start()
{
    auto* remote = core::Find<services::RemoteConfigManager>();
    IAPManager& iap = core::Get<IAPManager>();
    // Start calls itself again through these subscriptions, so each pass drops the old one before
    // it waits for the next thing.
    waiting.Clear();
    if (hasStarted) {
        return;
    }
    if (remote && !remote->FetchSuccessfulDuringThisSession()) {
        waiting += remote->OnFetchApplied.Subscribe([this] { Start(); });
        return;
    }
    if (!iap.IsIAPInitialized()) {
        waiting += iap.OnIAPInitialized.Subscribe([this] { Start(); });
        return;
    }
    hasStarted = true;
    for (IOffer* offer : all) {
        offer->Enable();
    }
}

IOffer* OffersManager::TakeNext() const
{
    const auto isTooSoon = [](IOffer* offer) { return offer->SincePopup() < MonitoredOffer::Pause(); };
    if (std::ranges::any_of(all, isTooSoon)) {
        return nullptr;
    }
    // TakeTurn changes the offer that accepts. The search stops there, so those behind it aren't
    // asked and keep their turn.
    const auto* const next = std::ranges::find_if(all, &IOffer::TakeTurn);
    return next == all.end() ? nullptr : *next;
}

void OffersManager::Reset()
{
    for (IOffer* offer : all) {
        offer->Reset();
        offer->Enable();
    }
}

} // namespace shop
