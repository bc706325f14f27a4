/*
 * Runs the wheel's screen: it offers the next spin at its current price, plays the spin that was
 * drawn and shows what has been won. BoostRoulette holds the spins, slices and prizes; the screen
 * requests a spin there and reacts to OnSpin. From that event control goes through Spin and TurnTo
 * to Perform, which ends the spin and animates the prize. The handles turning and asking mark the
 * screen as busy, and the buttons must be worked out again after they change.
 */
#include "screens/roulette/boost_roulette_ui.h"

#include "core/by_type.h"
#include "economy/items/item_ids.h"
#include "economy/player/player.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/touch.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/text/localized_text.h"
#include "foundation/text/time_format.h"
#include "screens/roulette/wheel_chances_ui.h"
#include "services/ads/ad_manager.h"
#include "shop/iap_manager.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/item_earned_feedback.h"
#include "ui/popups/currency_confirmation_ui.h"
#include "ui/popups/popup_manager.h"
#include "ui/popups/quiet_moments.h"
#include "ui/widgets/card_list.h"

#include <algorithm>

namespace ui {

REGISTER_COMPONENT(BoostRouletteUI);

using economy::PriceType;
using foundation::LocalizedText;
using foundation::Translate;

namespace {

constexpr int OrderOfQuestion = 26;
const std::string StoreProduct = std::string(shop::ProductIds::RouletteSpin) + ".spin";

boosts::BoostRoulette& Roulette()
{
    return core::Get<boosts::BoostRoulette>();
}

std::string SpinsLeft()
{
    const int spins = Roulette().AvailableSpins();
    return LocalizedText(spins == 1 ? "Main/gear_spins_remaining_singular" : "Main/gear_spins_remaining")
        .Format(spins);
}

} // namespace

void BoostRouletteUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Wheel", wheel);
    parts.Bind("Spin", spinButton);
    parts.Bind("BuySpin", priceButton);
    parts.Bind("StoreSpin", storeButton);
    parts.Bind("StoreSpin/Price", storePrice);
    parts.Bind("Stop", stopButton);
    parts.Bind("Tap", tapSign);
    parts.Bind("Leave", leaveButton);
    parts.Bind("Chances", chancesButton);
    parts.Bind("LeaveText", leaveText);
    parts.Bind("Ready", ready);
    parts.Bind("Summary", summary);
    parts.Bind("Cooldown", cooldown);
    parts.Bind("Won", won);
    parts.Bind("Stage", prizeJump);
    parts.Bind("SpinsLeft", spinsLeft);
}

void BoostRouletteUI::Connect(PersistentUI& hud)
{
    chancesButton->OnClick.Always([&hud] { hud.Find<WheelChancesUI>()->Show(Roulette().Slices()); });
    // Stays subscribed while the screen is closed, because a spin paid for earlier can come in
    // then; Spin handles both cases.
    subscriptions += Roulette().OnSpin.Subscribe([this](const auto& drawn) { Spin(drawn); });
    subscriptions += Roulette().OnCooldownEnd.Subscribe([this] {
        if (IsRunning()) {
            Roulette().Refresh();
            wheel->Fill(Roulette().Slices());
            Evaluate();
        }
    });
}

void BoostRouletteUI::OnCreate()
{
    spinButton->Button().OnClick.Always([this] { Ask(); });
    priceButton->Owner().Get<engine::ui::Button>()->OnClick.Always([this] { AskForPrice(); });
    storeButton->OnClick.Always([this] { BuyInStore(); });
    leaveButton->OnClick.Always([this] { Close(); });
    const auto evaluate = [this](bool) {
        if (IsRunning()) {
            ShowButtons();
        }
    };
    subscriptions += core::Get<services::AdManager>().OnAvailabilityChanged.Subscribe(evaluate);
    if (auto* verifier = core::Find<foundation::ConnectionVerifier>()) {
        subscriptions += verifier->OnConnectionStatusChanged.Subscribe(evaluate);
    }
}

void BoostRouletteUI::Appear()
{
    OverlayedCloseableUI::Appear();
    leaves = false;
}

// Opened, or back from behind something that covered everything.
void BoostRouletteUI::OnEnable()
{
    OverlayedCloseableUI::OnEnable();
    Roulette().Refresh();
    wheel->Fill(Roulette().Slices());
    Evaluate();
}

// Something has taken the screen away in the middle of a spin: the prize is won all the same.
void BoostRouletteUI::OnDisable()
{
    OverlayedCloseableUI::OnDisable();
    Roulette().EndSpin();
}

// The wheel stops wherever the player taps.
void BoostRouletteUI::OnUpdate()
{
    if (wheel->IsFree() && engine::input::Touches::Get().BeganNow() &&
        !FeedbackManager::Current()->ItemEarned().IsVisible()) {
        wheel->Stop();
        ShowButtons();
    }
}

void BoostRouletteUI::Ask()
{
    if (IsBusy()) {
        return;
    }
    if (Roulette().SpinPrice().type == PriceType::Ad) {
        // Set before the spin is requested, so that Spin can stop it even if OnSpin is raised
        // within that call. Until then IsBusy blocks further requests and leaving.
        asking = Start(GoOnAfterAd());
        ShowButtons();
    }
    Roulette().Spin();
}

// The button stands where a free spin's was a moment ago.
void BoostRouletteUI::AskForPrice()
{
    const economy::Currency price = economy::Reward(Roulette().SpinPrice().currency).CurrencyReward();
    PersistentUI::Current()->Find<CurrencyConfirmationUI>()->ShowConfirmation(
        Translate("Main/com.quorvane.cobaltline.gear.spin"), Translate("Main/gear_price_confirmation"),
        [price] { return price; },
        [self = engine::Ref(this)] {
            // The price is checked again since it can have changed while the question was open.
            // Otherwise Ask would go on with a spin of another kind, such as one for an ad.
            if (self && self->IsRunning() && Roulette().SpinPrice().type == PriceType::Currency) {
                self->Ask();
            }
        });
}

engine::Routine BoostRouletteUI::GoOnAfterAd()
{
    co_await engine::Seconds{1}; // it takes a moment to open
    co_await engine::Until{[] { return !core::Get<services::AdManager>().IsShowing(); }};
    // Had a spin arrived, Spin would have stopped this routine. Getting here means that none has
    // come, so the lock is lifted and the player can try again or leave.
    asking = {};
    ShowButtons();
}

void BoostRouletteUI::BuyInStore()
{
    shop::IAPManager::Details details{.source = shop::IAPSource::Season};
    // The purchase carries the wheel it was made for, as its payment may arrive much later. It
    // doesn't set asking, so the screen can be closed in the meantime.
    details.properties.Set(boosts::BoughtWheel::Property, Roulette().WheelToBuy());
    core::Get<shop::IAPManager>().Buy(StoreProduct, std::move(details));
}

void BoostRouletteUI::Spin(const boosts::BoostRoulette::Slice& drawn)
{
    asking.Stop();
    if (IsRunning()) {
        wheel->Fill(Roulette().Slices()); // it may be another one that was bought
        TurnTo(drawn.place);
        return;
    }
    // One that was bought before: its payment arrives when it likes.
    QuietMoments::Await([this, place = drawn.place] {
        // By the quiet moment the spin may be over, and then there's nothing to play. Open comes
        // first so that OnEnable fills the wheel before it turns.
        if (Roulette().IsTurning()) {
            Open();
            TurnTo(place);
        }
    });
}

void BoostRouletteUI::TurnTo(int place)
{
    const auto& slices = Roulette().Slices();
    // A slice's place needn't be its index: were the places 0, 2 and 5, place 5 would give index
    // 2. The place must occur in the current slices, since Perform reads them by that index.
    const auto target = std::ranges::find(slices, place, &boosts::BoostRoulette::Slice::place);
    turning = Start(Perform(static_cast<int>(target - slices.begin())));
    Evaluate();
}

engine::Routine BoostRouletteUI::Perform(int target)
{
    co_await wheel->Turn(target);
    // Copied, as the slices may be different once the spin has ended.
    const boosts::RoulettePrize prize = Roulette().Slices()[static_cast<std::size_t>(target)].prize;
    // Must precede EndSpin: it adds the prize to a copy of Won, which would otherwise contain it
    // already.
    const engine::Ref<engine::ui::Rect> chip = ChipOfNext(prize);
    // Ends the spin before the flight, so the prize doesn't depend on the animation finishing.
    Roulette().EndSpin();
    const engine::RoutineHandle closing = Start(wheel->Award(target));
    co_await prizeJump->Fly(prize, wheel->PrizeOf(target), chip);
    ShowWon();
    Start(engine::ui::Pop(chip, 1.3f));
    // The wheel's own animation runs beside the flight and may last longer. The wheel is filled
    // again only when both are done.
    co_await engine::Until{[&] { return !closing; }};
    turning = {};
    wheel->Fill(Roulette().Slices());
    Evaluate();
}

void BoostRouletteUI::OnClosed()
{
    const int spins = Roulette().AvailableSpins();
    // With a maximum of 3, the question comes at 1 or 2 spins left. At 0 there's nothing to give
    // up, and at 3 none has been used.
    if (!leaves && spins > 0 && spins < Roulette().MaxSpins()) {
        AskToLeave();
        return; // and stays open
    }
    Roulette().Leave();
    OverlayedCloseableUI::OnClosed();
}

void BoostRouletteUI::AskToLeave()
{
    // Close leads back to OnClosed, which lets it pass this time because leaves is set. The other
    // button has no action, so it leaves the screen as it is.
    const auto leave = [self = engine::Ref(this)] {
        if (self) {
            self->leaves = true;
            self->Close();
        }
    };
    const std::string wait = foundation::TimeFormatter::FormatSingleUnit(boosts::BoostRoulette::Cooldown());
    PopupManager::DisplayConfirmation(
        Translate("Main/gear_leave_confirmation_title"),
        LocalizedText("Main/gear_leave_confirmation_description").Format(SpinsLeft(), wait),
        {Translate("Main/gear_spin")}, {Translate("Main/gear_leave"), leave}, OrderOfQuestion);
}

void BoostRouletteUI::Evaluate()
{
    // A turning wheel counts as a win already, so the summary is there from the first spin on.
    // Exactly one of summary, ready and cooldown is active.
    const bool hasWon = !Roulette().Won().empty() || turning;
    const bool hasSpins = Roulette().AvailableSpins() > 0;
    summary->SetActive(hasWon);
    ready->Owner().SetActive(!hasWon && hasSpins);
    cooldown->Owner().SetActive(!hasWon && !hasSpins);
    cooldown->SetEnd(Roulette().CooldownEnd());
    ready->SetText(LocalizedText("Main/gear_description_state2")
                       .Format(foundation::TimeFormatter::FormatSingleUnit(boosts::BoostRoulette::Cooldown()),
                               Roulette().MaxSpins()));
    wheel->Owner().rect->SetGrey(!hasWon && !hasSpins);
    ShowWon();
    ShowButtons();
}

void BoostRouletteUI::ShowButtons()
{
    const economy::Price price = Roulette().SpinPrice();
    // At most one of the three ways to spin is seen: game money, the store, or else the button for
    // free and ad spins. None is while the wheel turns.
    const bool canSpin = !turning && Roulette().AvailableSpins() > 0;
    const bool costsMoney = price.type == PriceType::Currency;
    const bool isInStore = price.type == PriceType::IAP;
    stopButton->Owner().SetActive(bool(turning));
    stopButton->SetInteractable(wheel->IsFree());
    tapSign->SetActive(turning && wheel->IsFree());
    priceButton->Owner().SetActive(canSpin && costsMoney);
    storeButton->Owner().SetActive(canSpin && isInStore);
    spinButton->Owner().SetActive(canSpin && !costsMoney && !isInStore);
    leaveButton->SetInteractable(!IsBusy());
    chancesButton->Owner().SetActive(!IsBusy() && !Roulette().Slices().empty());
    leaveText->SetText(
        Translate(Roulette().Won().empty() ? "Main/gear_leave" : "Main/gear_collect_and_leave"));
    // The one thing that is left to do
    const bool isOver = !turning && !canSpin && !Roulette().Won().empty();
    engine::ui::ApplyStyle(leaveButton->Owner(), isOver ? "green" : "violet");
    if (!canSpin) {
        return;
    }
    if (costsMoney) {
        priceButton->SetCost(economy::Reward(price.currency).CurrencyReward());
        return;
    }
    if (isInStore) {
        const auto& store = core::Get<shop::IAPManager>();
        const shop::Product* product = store.IsAvailable() ? store.GetProduct(StoreProduct) : nullptr;
        storeButton->SetInteractable(product);
        storePrice->SetText(product ? product->priceText
                                    : foundation::ConnectionVerifier::NoInternetText().Value());
        return;
    }
    const bool isFree = price.type == PriceType::Free ||
                        economy::Player::Current().inventory.HasItem(economy::ItemIds::NoAds);
    spinButton->Setup(Translate("Main/income_boost_spin"), Translate("Main/gear_free_spin"));
    if (isFree) {
        spinButton->SetFreeState();
    } else {
        spinButton->EvaluateState();
    }
    // Comes last so that it overrides whatever state was set just above.
    if (asking) {
        spinButton->Button().SetInteractable(false);
    }
}

// It isn't told before the prize arrives there.
engine::Ref<engine::ui::Rect> BoostRouletteUI::ChipOfNext(const boosts::RoulettePrize& prize)
{
    // A copy, as the roulette hasn't added the prize yet. With two stacks in Won, a prize that
    // joins the second gives place 1, and its chip is used as it is. A new kind gives place 2, so
    // a third chip is laid out.
    std::vector<boosts::RoulettePrize> all = Roulette().Won();
    const std::size_t place = boosts::Stack(all, prize);
    won->SetActive(true);
    if (place == Roulette().Won().size()) {
        ShowRows(*won, "ui/roulette/won", all, [&](engine::Object& chip, const boosts::RoulettePrize& stack) {
            if (chip.SiblingIndex() == place) {
                chip.Get<PrizeUI>()->Show(stack);
                // Takes up its room unseen, so that the prize has somewhere to fly to; ShowWon
                // sets the alpha back to 1.
                chip.rect->SetAlpha(0);
            }
        });
    }
    return won->Children()[place]->rect;
}

void BoostRouletteUI::ShowWon()
{
    spinsLeft->Owner().SetActive(Roulette().AvailableSpins() > 0);
    spinsLeft->SetText(SpinsLeft());
    won->SetActive(!Roulette().Won().empty());
    ShowRows(*won, "ui/roulette/won", Roulette().Won(),
             [](engine::Object& chip, const boosts::RoulettePrize& prize) {
                 chip.Get<PrizeUI>()->Show(prize);
                 chip.rect->SetAlpha(1);
             });
}

} // namespace ui
