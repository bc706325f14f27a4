#pragma once

#include "boosts/actors/actor.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "ui/ads/ad_button_ui.h"
#include "ui/ads/ad_offer_ui.h"
#include "ui/widgets/price_ui.h"

#include <optional>

namespace ui {

/// What somebody has brought who was tapped: for nothing, for an ad, or for a price. He waits for as long as
/// it is open. The template has "Get" (an AdButtonUI), right behind it "Buy" (a PriceUI), and "Close".
class VisitorOfferUI : public AdOfferUI {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnClosed() override;

protected:
    struct Offer {
        bool isFree = false;
        economy::AdSource adSource{};
        std::optional<Price> price;
    };
    /// Texts and pictures are the caller's matter.
    void Show(boosts::Actor& visitor, const Offer& made);

    /// The player has earned it.
    virtual void Reward() = 0;

private:
    bool Give(Payment payment) final;
    void PlayAd(std::function<void()> rewarded) final;
    void LeaveForMoney() final { Close(); }

    Offer offer;
    engine::Ref<boosts::Actor> visitor;
    engine::Lock waiting;
    engine::Subscription revealing;
    engine::Ref<AdButtonUI> getButton;
    engine::Ref<PriceUI> currencyButton;
    engine::Ref<engine::ui::Button> closeButton;
};

} // namespace ui
