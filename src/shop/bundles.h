#pragma once

#include "core/save/player_model.h"
#include "core/save/reward_models.h"
#include "core/types/hangar_id.h"
#include "engine/base/event.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace shop {

/// Where a bundle is offered. Saves hold the names.
enum class BundleOfferType { Shop, Region, Monitored };

/// Several things for one price in real money.
struct Bundle {
    int bundleId = 0;
    std::string bundleName; // a localisation term
    std::string iapId;
    std::vector<core::GenericRewardModel> items;

    static void Describe(auto& self, auto& fields)
    {
        fields("bundleId", self.bundleId);
        fields("bundleName", self.bundleName);
        fields("iapId", self.iapId);
        fields("items", self.items);
    }
};

/// What is offered to players whose farthest hangar is this one.
struct BundleOffer {
    int offerId = 0;
    std::string hangarId;
    std::string offerName;
    std::vector<Bundle> bundleChoices;
    float timer = 0; // seconds, for regions

    core::HangarId Hangar() const { return core::HangarId(hangarId); }
    /// Without a hangar's name, the whole list can't be read.
    void AfterRead() const { Hangar(); }

    static void Describe(auto& self, auto& fields)
    {
        fields("offerId", self.offerId);
        fields("hangarId", self.hangarId);
        fields("offerName", self.offerName);
        fields("bundleChoices", self.bundleChoices);
        fields("timer", self.timer);
    }
};

/// A bundle in one of its places: "Shop-3-12" is bundle 12 of the shop's offer 3. A purchase keeps it, so
/// that it brings what the player was shown even if the offer changes before he has paid.
struct BundleInstance {
    static constexpr std::string_view PropertyType = "BundleInstance";
    static constexpr std::string_view Property = "bundle";

    std::string instanceId;
    BundleOfferType type = BundleOfferType::Shop;
    Bundle bundle;

    static void Describe(auto& self, auto& fields)
    {
        fields("instanceId", self.instanceId);
        fields("type", self.type);
        fields("bundle", self.bundle);
    }
};

/// The offers as they are now; remote ones count before those that ship with the game.
const std::vector<BundleOffer>& BundleOffers(BundleOfferType type);
std::vector<BundleInstance> InstancesOf(BundleOfferType type, const BundleOffer& offer);
/// None when there is no such bundle any more.
std::optional<BundleInstance> FindBundle(std::string_view instanceId);

/// Knows which bundles the player is offered, and which ones he has had.
class BundleManager {
public:
    explicit BundleManager(core::PlayerBundleModel& model);

    /// By the player's farthest hangar; without an offer there, none.
    const std::vector<BundleInstance>& ActiveShopBundles() const { return shopBundles; }
    const std::vector<BundleInstance>& ActiveRegionBundles() const { return regionBundles; }
    /// None without one for that hangar.
    static const BundleOffer* OfferFor(BundleOfferType type, core::HangarId hangar);
    engine::Event<> OnActiveBundlesUpdated;

    /// It was bought, and isn't offered in the same place again.
    void Consume(const BundleInstance& bundle);
    bool HasConsumed(std::string_view instanceId) const;
    engine::Event<const BundleInstance&> OnBundleConsumed;

    /// The bundle that a payment was for: the one that was tapped, else the one on offer for that product.
    /// Throws std::invalid_argument when there is neither.
    BundleInstance Bought(std::string_view instanceId, std::string_view productId) const;

private:
    void Update();

    core::PlayerBundleModel& model;
    core::HangarId hangar;
    std::vector<BundleInstance> shopBundles;
    std::vector<BundleInstance> regionBundles;
    engine::Subscriptions subscriptions;
};

/// Those that the store sells, the player hasn't had, and this version can give.
std::vector<BundleInstance> ForSale(std::vector<BundleInstance> bundles);

} // namespace shop
