/*
 * Switches the reminder on once its cooldown has passed, and off again when the player has had a
 * look or buys a shop bundle.
 */
#include "shop/offers/bundle_reminder_offer.h"

#include "core/by_type.h"
#include "economy/remote_settings.h"
#include "engine/scene/now.h"
#include "shop/bundles.h"

namespace shop {

void BundleReminderOffer::Enable()
{
    buying = core::Get<BundleManager>().OnBundleConsumed.Subscribe([this](const BundleInstance& bundle) {
        if (bundle.type == BundleOfferType::Shop) {
            isOn = false; // he has found the way by himself
        }
    });
    const double pause = economy::RemoteSettings::Offers::ValuePackCooldown.Value();
    // The cooldown is compared only here; a purchase leaves the date alone, Accept renews it.
    isOn = isOn || engine::TimeSince(model.lastOfferDate) >= engine::TimeSpan::FromSeconds(pause);
}

void BundleReminderOffer::Accept()
{
    isOn = false;
    model.lastOfferDate = engine::UtcNow();
}

} // namespace shop
