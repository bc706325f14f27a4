#pragma once

#include "engine/scene/now.h"
#include "shop/bundles.h"
#include "shop/offers/piggy_bank_offer.h"
#include "shop/sale.h"

#include <optional>

namespace shop {

/// Deals of a few minutes that fit the player's wallet: now something for game money, now a bundle or the
/// piggy bank. A new one is due whenever he comes into a hangar, and begins when he sees it.
class MonitoredOffer final : public IOffer {
public:
    /// A piggy bank that is declined goes on as the ordinary offer.
    MonitoredOffer(core::MonitoredOfferManagerModel& itsModel, PiggyBankOffer& itsPiggyBank)
        : model(itsModel), piggyBank(itsPiggyBank)
    {
    }

    OfferType Type() const override { return OfferType::MonitoredOffer; }
    void Enable() override;
    /// The piggy bank has a badge of its own.
    bool IsOn() const override { return Running() == Deal::Item || Running() == Deal::Bundle; }
    std::optional<Window> Time() const override;
    engine::TimeSpan SincePopup() override { return engine::TimeSince(Last().lastOfferDate); }
    bool TakeTurn() override;
    void Reset() override;

    /// From the beginning of one deal to the next.
    static engine::TimeSpan Pause();

    enum class Deal { None, Item, Bundle, PiggyBank };
    /// The deal that can be had now.
    Deal Running() const;

    struct ItemDeal {
        core::ItemRewardModel item;
        Sale sale;
    };
    ItemDeal Item();
    BundleInstance Bundle() const { return *FindBundle(model.lastIAPOffer.bundleInstance.instanceId); }

    void Accept() { Answer(true); }
    void Decline();

private:
    bool IsUnlocked() const;
    bool WasLastForGameMoney() const;
    core::BaseOfferModel& Last() const;
    bool UserAccepted() const;
    void Evaluate();
    bool Start();
    bool StartItem();
    bool StartForMoney();
    void Answer(bool accepted);

    core::MonitoredOfferManagerModel& model;
    PiggyBankOffer& piggyBank;
    bool isDue = false;
    engine::Subscriptions subscriptions;
};

} // namespace shop
