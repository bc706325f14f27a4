/*
 * Gives the regional bundles of the farthest hangar a window of time, followed by a rest. One
 * saved date carries the whole cycle: Evaluate renews it, and Time and IsOn work out from it what
 * is left.
 */
#include "shop/offers/regional_bundle_offer.h"

#include "core/session.h"
#include "economy/remote_settings.h"
#include "engine/scene/now.h"
#include "shop/iap_manager.h"

namespace shop {

namespace {

const BundleOffer* Current()
{
    return BundleManager::OfferFor(BundleOfferType::Region, core::GameSession::Current()->HighestHangar());
}

std::vector<std::string> ActiveIds()
{
    std::vector<std::string> ids;
    for (const BundleInstance& bundle : core::Get<BundleManager>().ActiveRegionBundles()) {
        ids.push_back(bundle.instanceId);
    }
    return ids;
}

} // namespace

void RegionalBundleOffer::Enable()
{
    // Taken before subscribing, so that the first update isn't mistaken for a change and doesn't
    // restart the time.
    known = ActiveIds();
    changing = core::Get<BundleManager>().OnActiveBundlesUpdated.Subscribe([this] {
        // Told after every look at the remote values too, which seldom change anything.
        if (auto now = ActiveIds(); now != known) {
            known = std::move(now);
            // New bundles get their full time at once, even in the middle of a rest.
            model.lastOfferDate = engine::UtcNow();
        }
        Evaluate();
    });
    Evaluate();
}

void RegionalBundleOffer::Evaluate()
{
    const BundleOffer* offer = Current();
    const double pause = economy::RemoteSettings::Offers::RegionPackCooldown.Value();
    // With a timer of 3600 and a pause of 7200, the bundles run for one hour, rest for two, and
    // begin again at the first look after that.
    if (offer &&
        engine::TimeSince(model.lastOfferDate) > engine::TimeSpan::FromSeconds(offer->timer + pause)) {
        model.lastOfferDate = engine::UtcNow();
    }
}

bool RegionalBundleOffer::IsOn() const
{
    const auto time = Time();
    // No window means that no offer exists for this hangar. During the rest the end lies in the
    // past.
    return time && time->end > engine::UtcNow() && core::Get<IAPManager>().IsAvailable() &&
           !Bundles().empty();
}

std::optional<IOffer::Window> RegionalBundleOffer::Time() const
{
    const BundleOffer* offer = Current();
    if (!offer) {
        return std::nullopt;
    }
    const auto length = engine::TimeSpan::FromSeconds(offer->timer);
    return Window{engine::UtcNow() - engine::TimeSince(model.lastOfferDate) + length, length};
}

std::vector<BundleInstance> RegionalBundleOffer::Bundles() const
{
    return ForSale(core::Get<BundleManager>().ActiveRegionBundles());
}

} // namespace shop
