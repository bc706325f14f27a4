#pragma once

#include "boosts/roulette/boost_roulette.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "screens/roulette/prize_jump.h"
#include "screens/roulette/wheel_ui.h"
#include "ui/ads/ad_button_ui.h"
#include "ui/framework/closeable.h"
#include "ui/hud/persistent_ui.h"
#include "ui/widgets/price_ui.h"
#include "ui/widgets/timer_text.h"

#include <vector>

namespace ui {

/// Where the player turns the wheel of fortune. What he wins gathers below it, and is his when he leaves.
class BoostRouletteUI : public OverlayedCloseableUI, public HudScreen {
public:
    void Bind(engine::ui::Parts& parts);
    void Connect(PersistentUI& hud) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

    bool EnableOverlayClose() const override { return false; }
    /// Never in the middle of a spin.
    bool CanClose() const override { return !IsBusy() && OverlayedCloseableUI::CanClose(); }
    void OnClosed() override;

protected:
    void Appear() override;

private:
    bool IsBusy() const { return turning || asking; }
    void Ask();
    void AskForPrice();
    engine::Routine GoOnAfterAd();
    void BuyInStore();
    void Spin(const boosts::BoostRoulette::Slice& drawn);
    void TurnTo(int place);
    engine::Routine Perform(int target);
    void AskToLeave();

    void Evaluate();
    void ShowButtons();
    void ShowWon();
    engine::Ref<engine::ui::Rect> ChipOfNext(const boosts::RoulettePrize& prize);

    engine::Ref<WheelUI> wheel;
    // What costs nothing or an ad, game money or real money, and what stops the wheel
    engine::Ref<AdButtonUI> spinButton;
    engine::Ref<PriceUI> priceButton;
    engine::Ref<engine::ui::Button> storeButton;
    engine::Ref<engine::ui::Text> storePrice;
    engine::Ref<engine::ui::Button> stopButton;
    engine::Ref<engine::Object> tapSign;
    engine::Ref<engine::ui::Button> leaveButton;
    engine::Ref<engine::ui::Text> leaveText;
    engine::Ref<engine::ui::Button> chancesButton;
    // One of the three is seen
    engine::Ref<engine::ui::Text> ready;
    engine::Ref<engine::Object> summary;
    engine::Ref<TimerText> cooldown;
    engine::Ref<engine::Object> won;
    engine::Ref<PrizeJump> prizeJump;
    engine::Ref<engine::ui::Text> spinsLeft;

    engine::RoutineHandle turning;
    engine::RoutineHandle asking; // an ad may still bring a spin
    bool leaves = false;          // though there are spins left
};

} // namespace ui
