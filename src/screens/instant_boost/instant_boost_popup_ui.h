/*
 * Declares a popup that is a visitor's offer and a HUD screen at once, so Reward and Connect
 * override what its bases declare, while Meet takes in the dog.
 */
#pragma once

#include "engine/ui/text.h"
#include "ui/ads/visitor_offer_ui.h"
#include "ui/hud/persistent_ui.h"
#include "ui/indicators/visitor_marker.h"
#include "ui/widgets/boost_gain_text.h"

#include <memory>

namespace ui {

/// What the space dog has brought.
class InstantBoostPopupUI : public VisitorOfferUI, public HudScreen {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;

private:
    void Meet(boosts::Actor& dog);
    void Reward() override;

    // Owned here, so it is destroyed together with the popup.
    std::unique_ptr<VisitorMarker> marker;
    engine::Ref<engine::ui::Text> multiplierText;
    engine::Ref<engine::ui::Text> descriptionText;
    engine::Ref<BoostGainText> gain;
};

} // namespace ui
