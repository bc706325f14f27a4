#pragma once

#include "economy/currency/currency.h"
#include "engine/base/lock.h"
#include "engine/routine/routine.h"
#include "ui/framework/closeable.h"

#include <functional>
#include <string>

namespace ui {

/// Offers something for an ad or for a price. It is given once for each opening, whatever the ads do. While
/// an ad plays or a price is asked for, nothing else can be chosen, no time runs out and nothing closes it.
class AdOfferUI : public OverlayedCloseableUI {
public:
    bool EnableOverlayClose() const override { return false; }
    bool CanClose() const override { return !choosing && OverlayedCloseableUI::CanClose(); }
    void OnDisable() override;

protected:
    enum class Payment { None, Ad, Price };
    struct Price {
        std::string title;
        std::string body;
        economy::Currency cost;
        economy::HardCurrencySpentSource source;
    };

    /// Each opening begins a new offer, which can be taken once.
    void BeginOffer();
    /// Whatever was going on has come to nothing.
    void ChooseAgain() { choosing.End(); }

    // The three ways to take it
    void Take() { Take(Payment::None); }
    void TakeForAd();
    void TakeForPrice(const Price& price);

    /// Hands it over, and takes the price. False when that came to nothing: then the choice is open again.
    virtual bool Give(Payment payment) = 0;
    /// The reward may come at any time, or never.
    virtual void PlayAd(std::function<void()> rewarded) = 0;
    /// The player goes to where he gets more money.
    virtual void LeaveForMoney() {}

    /// Closes by itself, a second after it has shown a zero.
    void CloseAfter(int seconds);
    virtual void ShowTimeLeft([[maybe_unused]] int seconds) {}

private:
    void Take(Payment payment);
    engine::Routine GoOnAfterAd();
    engine::Routine CountDown(int seconds);

    engine::Lock choosing;
    int offer = 0; // told apart, so that a late ad pays for nothing else
    bool taken = true;
};

} // namespace ui
