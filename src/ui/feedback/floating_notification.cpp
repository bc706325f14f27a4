#include "ui/feedback/floating_notification.h"

#include "economy/player/player.h"
#include "engine/animation/easing.h"
#include "engine/ui/registry.h"
#include "foundation/format/value_format.h"
#include "ui/command_table/command_table_ui.h"
#include "ui/hud/persistent_ui.h"

namespace ui {

REGISTER_COMPONENT(AdCurrencyNotification);
REGISTER_COMPONENT(PiggyBankNotification);

using economy::SourcePosition;

void FloatingNotification::OnCreate()
{
    Owner().rect->SetAlpha(0);
    if (PersistentUI::Current()) {
        AddListeners();
    }
}

void FloatingNotification::OnDisable()
{
    Owner().rect->SetAlpha(0);
}

void FloatingNotification::ShowNotification(int delta)
{
    if (!IsRunning()) {
        return;
    }
    value->SetText(foundation::NumberFormatter::ToSign(delta) +
                   foundation::NumberFormatter::ToSpacedThousandString(delta));
    showing.Stop();
    showing = Start([this]() -> engine::Routine {
        co_await engine::During{1.4, [this](float share) {
                                    Owner().rect->SetLift(60 * engine::ease::OutCubic(share));
                                    Owner().rect->SetAlpha(1 - engine::ease::InCubic(share));
                                }};
    });
}

void AdCurrencyNotification::AddListeners()
{
    subscriptions += economy::Player::Current().adCurrencyWallet.OnEarn.Subscribe(
        [this](int amount, economy::CurrencyEarnSource, const SourcePosition&) { ShowNotification(amount); });
}

void PiggyBankNotification::AddListeners()
{
    subscriptions += economy::Player::Current().piggyBank.OnRewardIncrease.Subscribe(
        [this](int amount, const SourcePosition&) {
            const auto& shop = PersistentUI::Current()->Find<CommandTableUI>()->ShopTab();
            if (!shop.Locked() && !shop.IsOpen()) {
                ShowNotification(amount);
            }
        });
}

} // namespace ui
