#pragma once

#include "boosts/gifts/gift.h"
#include "engine/ui/text.h"
#include "ui/ads/visitor_offer_ui.h"
#include "ui/hud/persistent_ui.h"
#include "ui/indicators/visitor_marker.h"

#include <memory>
#include <optional>

namespace boosts {
class GiftBringer;
}

namespace ui {

/// What the crane or the saucer has brought.
class GiftPopupUI : public VisitorOfferUI, public HudScreen {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;

private:
    engine::Routine Meet(boosts::GiftBringer& bringer, engine::Lock waits);
    void Present(boosts::GiftBringer& bringer);
    void Reward() override;
    void ShowTimeLeft(int seconds) override;

    std::unique_ptr<VisitorMarker> marker;
    std::optional<boosts::Gift> gift;
    engine::Ref<engine::Object> coins;
    engine::Ref<engine::Object> cash;
    engine::Ref<engine::ui::Text> amountText;
    engine::Ref<engine::Object> bonus;
    engine::Ref<engine::ui::Text> bonusText;
    engine::Ref<engine::Object> timer;
    engine::Ref<engine::ui::Text> timerText;
};

} // namespace ui
