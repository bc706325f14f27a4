#pragma once

#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "ui/framework/closeable.h"
#include "ui/widgets/boost_gain_text.h"
#include "ui/widgets/price_ui.h"
#include "ui/widgets/timer_text.h"

namespace ui {

/// Shows an offer; gone once that has been bought, wherever that was, or is over. A deal of the moment is
/// declined with the popup, and asks for a clear answer: a tap beside it isn't one.
class OfferPopup : public OverlayedCloseableUI {
public:
    void Show() { Show(false); }
    void ShowDeal() { Show(true); }
    bool EnableOverlayClose() const override { return !isDeal; }
    void OnClosed() override;

protected:
    virtual void Setup() = 0;
    void CountDown(TimerText& timer, const engine::DateTime& end);

    bool isDeal = false;
    engine::Subscription buying;
    engine::Subscription ending;

private:
    void Show(bool asDeal);
};

/// The bundles of a region, or the one of a deal.
class BundleOfferUI : public OfferPopup {
public:
    void Bind(engine::ui::Parts& parts);
    void Setup() override;

private:
    engine::Ref<engine::ui::Text> title;
    engine::Ref<engine::ui::Picture> place;
    engine::Ref<TimerText> time;
    engine::Ref<engine::Object> bundles;
};

class PiggyBankOfferUI : public OfferPopup {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("Words", words); }
    void Setup() override;

private:
    engine::Ref<engine::ui::Text> words;
};

class NoAdsOfferUI : public OfferPopup {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("Buy", buy); }
    void OnCreate() override;
    void Setup() override;

private:
    engine::Ref<engine::ui::Button> buy;
};

/// A deal for game money.
class ItemOfferUI : public OfferPopup {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void Setup() override;

private:
    void Buy();

    engine::Ref<engine::ui::Box> ground;
    engine::Ref<engine::ui::Picture> light;
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::ui::Text> words;
    engine::Ref<BoostGainText> gain;
    engine::Ref<engine::Object> discount;
    engine::Ref<TimerText> time;
    engine::Ref<PriceUI> price;
};

} // namespace ui
