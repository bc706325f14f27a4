#pragma once

#include "engine/scene/now.h"
#include "shop/offers/offer.h"

namespace shop {

/// Offers a game without ads to those who watch them, or would rather not. By itself once a visit at most.
class NoAdsOffer final : public IOffer {
public:
    explicit NoAdsOffer(core::NoAdsOfferModel& itsModel) : model(itsModel) {}

    OfferType Type() const override { return OfferType::NoAds; }
    void Enable() override;
    bool IsOn() const override;
    engine::TimeSpan SincePopup() override { return engine::TimeSince(model.lastOfferDate); }
    bool TakeTurn() override;
    void Reset() override { model.lastOfferDate = {}; }

private:
    void Trigger();
    void Evaluate();
    bool IsTimeForPopup() const;

    core::NoAdsOfferModel& model;
    int closedAds = 0; // in this run
    bool isDue = false;
    bool wasSeen = false; // in this visit
    engine::Subscriptions subscriptions;
};

} // namespace shop
