#pragma once

#include "shop/bundles.h"
#include "shop/offers/offer.h"

#include <string>
#include <vector>

namespace shop {

/// The bundles of the player's farthest hangar, for a while; then they take a rest.
class RegionalBundleOffer final : public IOffer {
public:
    explicit RegionalBundleOffer(core::RegionalBundleOfferModel& itsModel) : model(itsModel) {}

    OfferType Type() const override { return OfferType::RegionPack; }
    void Enable() override;
    bool IsOn() const override;
    std::optional<Window> Time() const override;
    void Reset() override { model.lastOfferDate = {}; }

    /// What is left to buy.
    std::vector<BundleInstance> Bundles() const;

private:
    void Evaluate();

    core::RegionalBundleOfferModel& model;
    std::vector<std::string> known; // the bundles for which the time runs
    engine::Subscription changing;
};

} // namespace shop
