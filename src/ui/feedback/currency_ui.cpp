#include "ui/feedback/currency_ui.h"

#include "core/session.h"
#include "economy/currency/currency.h"
#include "economy/player/player.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "foundation/format/value_format.h"
#include "ui/command_table/shop.h"
#include "ui/feedback/feedback_manager.h"
#include "ui/feedback/ui_fake_particles.h"
#include "ui/looks/item_picture.h"
#include "ui/worlds/worlds.h"

#include <algorithm>
#include <type_traits>

namespace ui {

REGISTER_COMPONENT(SoftCurrencyUI);
REGISTER_COMPONENT(HardCurrencyUI);
REGISTER_COMPONENT(AdCurrencyUI);
REGISTER_COMPONENT(SkillCurrencyUI);

using economy::Player;
using economy::SourcePosition;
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
    subscriptions.Clear();
    if (current) {
        Settle();
    }
}

template <class Amount>
void CurrencyUI::FollowWallet(economy::Wallet<Amount>& wallet)
{
    subscriptions.Clear();
    current = [&wallet] { return Number(wallet.Current()); };
    using Source = economy::CurrencyEarnSource;
    subscriptions += wallet.OnEarn.Subscribe(
        [this](const Amount& amount, Source, const SourcePosition& from) { Earn(Number(amount), from); });
    subscriptions += wallet.OnEarnSilent.Subscribe(
        [this](const Amount& amount, Source, const SourcePosition&) { EarnSilent(Number(amount)); });
    for (auto* spending : {&wallet.OnSpend, &wallet.OnSpendSilent}) {
        subscriptions += spending->Subscribe([this](const Amount&, const SourcePosition&) { Spend(); });
    }
    if constexpr (std::is_same_v<Amount, int>) { // coins come and go all the time
        subscriptions += wallet.OnSpend.Subscribe(
            [this](int, const SourcePosition&) { Start(engine::ui::Pop(icon->Owner().rect)); });
    }
    icon->SetSource(CurrencyPicture(wallet.CurrencyType()));
    if (const FeedbackManager* feedback = FeedbackManager::Current()) {
        particles = &feedback->Particles(wallet.CurrencyType());
        particles->SetDestination(icon->Area());
        subscriptions += particles->OnParticleReachedDestination.Subscribe([this] { CountArrival(); });
        subscriptions += particles->OnParticleStop.Subscribe([this] { Settle(); });
    }
    Settle();
}

void CurrencyUI::Earn(const Number& amount, const SourcePosition& from)
{
    if (flying == 0) {
        // A counter that has just appeared shows the new sum already.
        before = std::min(shown, current() - amount);
    }
    added += amount;
    flying += particles ? particles->CreateAndPlay(ParticlesFor(amount), from) : 0;
    if (flying == 0) {
        added = Number::Zero;
        Show(current());
    } else if (arrived == 0) {
        Show(before);
    }
}

void CurrencyUI::Spend()
{
    // Seen at once; what still flies has been counted then.
    before = current();
    added = Number::Zero;
    Show(before);
}

void CurrencyUI::EarnSilent(const Number& amount)
{
    if (flying > 0) {
        added += amount;
    } else {
        Show(current());
    }
}

void CurrencyUI::CountArrival()
{
    if (flying == 0) {
        return;
    }
    ++arrived;
    if (arrived >= flying) {
        Settle();
    } else {
        Show(before + added * (static_cast<double>(arrived) / flying));
    }
    Start(engine::ui::Pop(icon->Owner().rect));
}

void CurrencyUI::Settle()
{
    flying = arrived = 0;
    added = Number::Zero;
    Show(current());
}

void CurrencyUI::Show(const Number& value)
{
    shown = value;
    text->SetText(Format(value));
}

// Coins

void SoftCurrencyUI::OnCreate()
{
    const auto follow = [this] {
        if (IsRunning() && wallet != &Wanted()) {
            Follow();
        }
    };
    if (core::GameSession* session = core::GameSession::Current()) {
        elsewhere += session->OnSpaceCenterInitialized.Subscribe(follow);
        elsewhere += Worlds::OnChange().Subscribe(follow);
    }
}

// Places on the map are never paid with a season's coins.
economy::NumberWallet& SoftCurrencyUI::Wanted()
{
    Player& player = Player::Current();
    return Worlds::IsVisible(Backdrop::Map) ? player.softCurrencyWallet
                                            : player.GetActiveSoftCurrencyWallet();
}

void SoftCurrencyUI::Follow()
{
    wallet = &Wanted();
    FollowWallet(*wallet);
}

std::string SoftCurrencyUI::Format(const Number& value) const
{
    return economy::CoinText(value);
}

int SoftCurrencyUI::ParticlesFor(const Number&) const
{
    return UIFakeParticles::FixedAmount;
}

// Whole amounts

std::string IntCurrencyUI::Format(const Number& value) const
{
    return foundation::NumberFormatter::ToSpacedThousandString(static_cast<int>(value));
}

int IntCurrencyUI::ParticlesFor(const Number& amount) const
{
    return static_cast<int>(amount);
}

void HardCurrencyUI::Follow()
{
    FollowWallet(Player::Current().hardCurrencyWallet);
}

void HardCurrencyUI::OnTap(engine::input::Touch&)
{
    if (Owner().rect->IsInteractableHere()) {
        Shop::Open(Shop::Section::HardCurrency);
    }
}

void AdCurrencyUI::Follow()
{
    FollowWallet(Player::Current().adCurrencyWallet);
}

void SkillCurrencyUI::Follow()
{
    FollowWallet(Player::Current().skillCurrencyWallet);
}

} // namespace ui
