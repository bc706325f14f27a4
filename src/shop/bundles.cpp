/*
 * Works out which real-money bundles a player is offered and which one a payment was for. The
 * offers are matched to his farthest hangar, and each bundle gets an instance id made of its
 * place, offer and number. BundleManager rebuilds its active lists when that hangar changes or new
 * remote configuration is applied, then tells its listeners. Once paid for, a bundle is found by
 * Bought() and recorded by Consume(); ForSale() then keeps it out of the lists it is given.
 */
#include "shop/bundles.h"

#include "core/session.h"
#include "economy/items/catalog.h"
#include "economy/player/reward.h"
#include "economy/tables/database_assets.h"
#include "engine/data/fields.h"
#include "foundation/data/enum.h"
#include "services/remote_config/remote_config_manager.h"
#include "shop/iap_manager.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace shop {

namespace {

// Used with two kinds of list: plain vectors for the game's own offers, optional ones for the
// remote override, where a missing list must differ from an empty one.
template <class List>
struct OfferLists {
    static constexpr std::string_view Path = "BundleOfferDatabase";

    List shop;
    List region;
    List monitored;

    const List& By(BundleOfferType type) const
    {
        return type == BundleOfferType::Shop ? shop : type == BundleOfferType::Region ? region : monitored;
    }
    static void Describe(auto& self, auto& fields)
    {
        fields("shopBundleOffers", self.shop);
        fields("regionBundleOffers", self.region);
        fields("monitoredBundleOffers", self.monitored);
    }
};

/// Replaces only the lists that it has.
services::RemoteConfigObject<OfferLists<std::optional<std::vector<BundleOffer>>>> BundlesOverride{
    "bundleOffersOverride"};

// Currency needs no entry in the catalogue. Other rewards need an item of that id, or a drop table
// if that is what the reward is.
bool IsKnown(const core::GenericRewardModel& model)
{
    const auto& catalog = economy::CatalogDatabase::Instance();
    const economy::Reward reward(model);
    return reward.As<core::CurrencyRewardModel>() || catalog.FindItem(reward.Id()) ||
           (reward.As<core::DropTableRewardModel>() && catalog.FindDropTable(reward.Id()));
}

} // namespace

const std::vector<BundleOffer>& BundleOffers(BundleOfferType type)
{
    const auto& remote = BundlesOverride.Value().By(type);
    // An empty remote list counts as well: it takes all offers of that type away.
    return remote ? *remote : economy::JsonDatabase<OfferLists<std::vector<BundleOffer>>>().By(type);
}

std::vector<BundleInstance> InstancesOf(BundleOfferType type, const BundleOffer& offer)
{
    std::vector<BundleInstance> instances;
    for (const Bundle& bundle : offer.bundleChoices) {
        // Saves keep these ids in consumedBundles. With another format or other enumerator names,
        // bundles that the player has had would be offered again.
        instances.push_back(
            {fmt::format("{}-{}-{}", foundation::EnumName(type), offer.offerId, bundle.bundleId), type,
             bundle});
    }
    return instances;
}

std::optional<BundleInstance> FindBundle(std::string_view instanceId)
{
    BundleOfferType type{};
    // The type is what stands before the first dash: "Region-4-7" gives "Region". Without a dash
    // the whole text is tried.
    if (!foundation::TryParseEnum(instanceId.substr(0, instanceId.find('-')), type)) {
        return std::nullopt;
    }
    for (const BundleOffer& offer : BundleOffers(type)) {
        for (const BundleInstance& instance : InstancesOf(type, offer)) {
            if (instance.instanceId == instanceId) {
                return instance;
            }
        }
    }
    return std::nullopt;
}

BundleManager::BundleManager(core::PlayerBundleModel& itsModel) : model(itsModel)
{
    // The session must exist before the manager is made.
    core::GameSession& session = *core::GameSession::Current();
    subscriptions += session.OnHangarUnlocked.Subscribe([this, &session](core::HangarId) {
        // Unlocking a hangar that isn't the farthest changes no offer, so the lists and their
        // listeners are left alone.
        if (session.HighestHangar() != hangar) {
            Update();
        }
    });
    if (auto* remote = core::Find<services::RemoteConfigManager>()) {
        subscriptions += remote->OnFetchApplied.Subscribe([this] { Update(); });
    }
    // Nobody can listen to the event yet, so those who come later must read the lists once
    // themselves.
    Update();
}

// The first offer for the hangar wins. The pointer leads into the current list, so use it at once
// rather than keep it across a change of configuration.
const BundleOffer* BundleManager::OfferFor(BundleOfferType type, core::HangarId wanted)
{
    const auto& offers = BundleOffers(type);
    const auto found = std::ranges::find(offers, wanted.ToString(), &BundleOffer::hangarId);
    return found == offers.end() ? nullptr : &*found;
}

void BundleManager::Update()
{
    hangar = core::GameSession::Current()->HighestHangar();
    const auto active = [this](BundleOfferType type) {
        const BundleOffer* offer = OfferFor(type, hangar);
        return offer ? InstancesOf(type, *offer) : std::vector<BundleInstance>();
    };
    // Monitored offers aren't kept here; Bought() looks them up when it needs them.
    shopBundles = active(BundleOfferType::Shop);
    regionBundles = active(BundleOfferType::Region);
    OnActiveBundlesUpdated();
}

void BundleManager::Consume(const BundleInstance& bundle)
{
    model.consumedBundles.push_back(bundle.instanceId);
    if (bundle.type == BundleOfferType::Region) {
        model.consumedRegionalBundles.push_back(bundle.instanceId);
    }
    // Raised after the bundle is recorded, so that listeners already get true from HasConsumed().
    OnBundleConsumed(bundle);
}

bool BundleManager::HasConsumed(std::string_view instanceId) const
{
    return std::ranges::find(model.consumedBundles, instanceId) != model.consumedBundles.end();
}

BundleInstance BundleManager::Bought(std::string_view instanceId, std::string_view productId) const
{
    // The product has to match too: a tapped bundle with another product isn't what this payment
    // was for.
    if (auto tapped = FindBundle(instanceId); tapped && tapped->bundle.iapId == productId) {
        return *tapped;
    }
    for (const auto* active : {&shopBundles, &regionBundles}) {
        for (const BundleInstance& bundle : *active) {
            if (bundle.bundle.iapId == productId) {
                return bundle;
            }
        }
    }
    // A deal's moment may have passed before the payment came: of those that it could have been, the best.
    std::optional<BundleInstance> best;
    for (const BundleOffer& offer : BundleOffers(BundleOfferType::Monitored)) {
        for (const BundleInstance& bundle : InstancesOf(BundleOfferType::Monitored, offer)) {
            // The last match wins, so the order of the list decides what is best. With offers for
            // the first, second and fourth hangar and a player at the third, the second one's
            // bundle is taken.
            if (offer.Hangar() <= hangar && bundle.bundle.iapId == productId) {
                best = bundle;
            }
        }
    }
    if (!best) {
        throw std::invalid_argument("its bundle isn't offered any more");
    }
    return *best;
}

std::vector<BundleInstance> ForSale(std::vector<BundleInstance> bundles)
{
    std::erase_if(bundles, [](const BundleInstance& bundle) {
        return core::Get<BundleManager>().HasConsumed(bundle.instanceId) ||
               !core::Get<IAPManager>().IsOnSale(bundle.bundle.iapId) ||
               !std::ranges::all_of(bundle.bundle.items, IsKnown);
    });
    return bundles;
}

} // namespace shop
