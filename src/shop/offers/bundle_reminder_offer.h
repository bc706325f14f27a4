#pragma once

#include "shop/offers/offer.h"

namespace shop {

/// Leads into the shop, once a day.
class BundleReminderOffer final : public IOffer {
public:
    explicit BundleReminderOffer(core::BundleReminderOfferModel& itsModel) : model(itsModel) {}

    OfferType Type() const override { return OfferType::ValuePack; }
    void Enable() override;
    bool IsOn() const override { return isOn; }
    void Reset() override { model.lastOfferDate = {}; }

    /// The player has had a look.
    void Accept();

private:
    core::BundleReminderOfferModel& model;
    bool isOn = false;
    engine::Subscription buying;
};

} // namespace shop
