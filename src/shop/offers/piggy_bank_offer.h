#pragma once

#include "shop/offers/offer.h"

namespace shop {

/// Reminds the player of his piggy bank once there is something in it, at most once a day.
class PiggyBankOffer final : public IOffer {
public:
    explicit PiggyBankOffer(core::PiggyBankOfferModel& itsModel) : model(itsModel) {}

    OfferType Type() const override { return OfferType::PiggyBank; }
    void Enable() override;
    bool IsOn() const override { return isOn; }
    void Reset() override { model.lastOfferDate = {}; }

    /// The player has had a look.
    void Accept();

private:
    core::PiggyBankOfferModel& model;
    bool isOn = false;
    engine::Subscription buying;
};

} // namespace shop
