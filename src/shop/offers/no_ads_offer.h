#pragma once

#include "shop/offers/offer.h"

namespace shop {

/// Offers a game without ads to those who watch them, or would rather not.
class NoAdsOffer final : public IOffer {
public:
    explicit NoAdsOffer(core::NoAdsOfferModel& itsModel) : model(itsModel) {}

    OfferType Type() const override { return OfferType::NoAds; }
    void Enable() override;
    bool IsOn() const override;
    void Reset() override {}

private:
    void Trigger();
    void Evaluate();
    bool IsTimeForPopup() const;

    core::NoAdsOfferModel& model;
    int closedAds = 0; // in this run
    engine::Subscriptions subscriptions;
};

} // namespace shop
