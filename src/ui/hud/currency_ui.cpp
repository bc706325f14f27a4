/*
 * Counters that show a wallet's amount and run to a new one. Follow picks the wallet, ties in the
 * flying icons and subscribes to changes and earnings; it runs when a counter is enabled. `target`
 * is the wallet's amount and `shown` the one on screen: RunTo sets the first, and Run brings the
 * second after it, at once or when the first icon lands. Disabling ends all this and jumps to the
 * target.
 */
#include "ui/hud/currency_ui.h"

#include "core/session.h"
#include "economy/player/player.h"
#include "engine/animation/easing.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/format/value_format.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/looks/item_picture.h"

namespace ui {

REGISTER_COMPONENT(SoftCurrencyUI);
REGISTER_COMPONENT(HardCurrencyUI);
REGISTER_COMPONENT(AdCurrencyUI);
REGISTER_COMPONENT(SkillCurrencyUI);

using foundation::Number;

void CurrencyUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Icon", icon);
    parts.Bind("Amount", text);
}

void CurrencyUI::OnEnable()
{
    if (core::GameSession::Current()) {
        Follow();
    }
}

void CurrencyUI::OnDisable()
{
    // OnEnable subscribes anew, so handlers kept from before would run twice. Showing the target
    // finishes a run that is cut short here.
    subscriptions.Clear();
    ShowAtOnce(target);
}

void CurrencyUI::ShowAtOnce(const Number& value)
{
    // A run still going would write its own number over this one at its next step.
    running.Stop();
    shown = target = value;
    text->SetText(Format(value));
}

void CurrencyUI::Follow(core::CurrencyType type)
{
    if (const FeedbackManager* feedback = FeedbackManager::Current()) {
        particles = &feedback->Particles(type);
        particles->SetDestination(icon->Area());
        // The first icon to land starts the run; those that land during it change nothing.
        subscriptions += particles->OnParticleReachedDestination.Subscribe([this] {
            if (!running) {
                Run();
                Start(engine::ui::Pop(icon->Owner().rect));
            }
        });
        // Also covers icons that stop before one has landed: the number must not stay behind the
        // wallet.
        subscriptions += particles->OnParticleStop.Subscribe([this] { ShowAtOnce(target); });
    }
}

void CurrencyUI::LetFly(int icons, const economy::SourcePosition& from)
{
    // The change has usually started a run already. When a wallet goes from 100 to 150, that run
    // is stopped here near 100, and the first icon starts it again towards 150. If no icon could
    // be made, it simply goes on.
    if (particles && particles->CreateAndPlay(icons, from) > 0) {
        running.Stop(); // until the first one arrives
    }
}

void CurrencyUI::RunTo(const Number& value)
{
    // Must be worked out before `target` is overwritten. Only a rise waits for icons in flight;
    // spending shows immediately.
    const bool awaitsIcons = particles && particles->IsPlaying() && value > target;
    target = value;
    if (!awaitsIcons) {
        Run();
    }
}

void CurrencyUI::Run()
{
    running.Stop();
    // `from` is fixed at the start, but `target` is read at each step, so a change during the run
    // still ends on the newest amount. From 100 to 200, half the time gives an eased share of 0.75
    // and shows 175. The last step takes the target itself, free of rounding.
    running = Start([this, from = shown]() -> engine::Routine {
        co_await engine::During{0.4, [this, from](float share) {
                                    shown = share < 1
                                                ? from + (target - from) *
                                                             static_cast<double>(engine::ease::OutQuad(share))
                                                : target;
                                    text->SetText(Format(shown));
                                }};
    });
}

// Coins

void SoftCurrencyUI::OnCreate()
{
    if (core::GameSession* session = core::GameSession::Current()) {
        // The active wallet may be another one now, so the old subscriptions must go first.
        // `entering` is kept apart from them, or Clear would end it too. A counter that isn't
        // running catches up in OnEnable.
        entering = session->OnSpaceCenterInitialized.Subscribe([this] {
            if (IsRunning()) {
                subscriptions.Clear();
                Follow();
            }
        });
    }
}

void SoftCurrencyUI::Follow()
{
    economy::NumberWallet& wallet = economy::Player::Current().GetActiveSoftCurrencyWallet();
    CurrencyIcon().SetSource(CurrencyPicture(wallet.CurrencyType()));
    CurrencyUI::Follow(wallet.CurrencyType());
    ShowAtOnce(wallet.Current());
    subscriptions += wallet.OnChange.Subscribe([this](const Number& now) { RunTo(now); });
    // Coins send a fixed number of icons whatever the amount, while whole currencies ask for one
    // per unit earned.
    subscriptions += wallet.OnEarn.Subscribe(
        [this](const Number&, economy::CurrencyEarnSource, const economy::SourcePosition& from) {
            LetFly(UIFakeParticles::FixedAmount, from);
        });
}

std::string SoftCurrencyUI::Format(const Number& value) const
{
    return value.ToNiceString(true, "0.00");
}

// Whole amounts

void IntCurrencyUI::Follow()
{
    CurrencyUI::Follow(Wallet().CurrencyType());
    ShowAtOnce(Number(Wallet().Current()));
    subscriptions += Wallet().OnChange.Subscribe([this](int now) { RunTo(Number(now)); });
    subscriptions +=
        Wallet().OnEarn.Subscribe([this](int earned, economy::CurrencyEarnSource,
                                         const economy::SourcePosition& from) { LetFly(earned, from); });
}

std::string IntCurrencyUI::Format(const Number& value) const
{
    // A run passes through fractions, which the cast keeps off the screen.
    return foundation::NumberFormatter::ToSpacedThousandString(static_cast<int>(value));
}

economy::IntWallet& HardCurrencyUI::Wallet() const
{
    return economy::Player::Current().hardCurrencyWallet;
}

economy::IntWallet& AdCurrencyUI::Wallet() const
{
    return economy::Player::Current().adCurrencyWallet;
}

economy::IntWallet& SkillCurrencyUI::Wallet() const
{
    return economy::Player::Current().skillCurrencyWallet;
}

} // namespace ui
