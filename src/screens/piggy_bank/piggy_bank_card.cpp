#include "screens/piggy_bank/piggy_bank_card.h"

#include "core/by_type.h"
#include "economy/player/player.h"
#include "engine/ui/registry.h"
#include "foundation/format/value_format.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "screens/piggy_bank/piggy_bank_ui.h"
#include "ui/hud/persistent_ui.h"
#include "ui/looks/product_look.h"
#include "ui/widgets/words.h"

namespace ui {

REGISTER_COMPONENT(PiggyBankCard);

using foundation::FormatText;
using foundation::Translate;

void PiggyBankCard::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Saved", amount);
    parts.Bind("Price", price);
    parts.Bind("Filling", filling);
    parts.Bind("Open", button);
    parts.Bind("Full", full);
    value = parts.Find<engine::Object>("Value");
}

void PiggyBankCard::OnCreate()
{
    button->OnClick.Always([this] {
        if (buys) {
            core::Get<shop::IAPManager>().Buy(std::string(shop::ProductIds::PiggyBank), {.source = source});
        } else {
            PersistentUI::Current()->Find<PiggyBankUI>()->Open();
        }
    });
}

void PiggyBankCard::OnEnable()
{
    economy::PiggyBankManager& bank = economy::Player::Current().piggyBank;
    const auto grown = [this](int, const economy::SourcePosition&) { Refresh(); };
    listening += bank.OnRewardIncrease.Subscribe(grown);
    listening += bank.OnRewardIncreaseSilent.Subscribe(grown);
    listening += bank.OnPiggyBankUpgraded.Subscribe([this](int) { Refresh(); });
    listening += core::Get<shop::IAPManager>().OnIAPInitialized.Subscribe([this] { Refresh(); });
    if (auto* connection = core::Find<foundation::ConnectionVerifier>()) {
        listening += connection->OnConnectionStatusChanged.Subscribe([this](bool) { Refresh(); });
    }
    Refresh();
}

void PiggyBankCard::Refresh()
{
    const economy::PiggyBankManager& bank = economy::Player::Current().piggyBank;
    amount->SetText(foundation::NumberFormatter::ToSpacedThousandString(bank.CurrentReward()));
    filling->SetValue(static_cast<float>(bank.CurrentReward()) / static_cast<float>(bank.CurrentLimit()),
                      true);
    full->SetActive(bank.IsFull());
    const shop::IAPManager& store = core::Get<shop::IAPManager>();
    const shop::Product* product = store.GetProduct(shop::ProductIds::PiggyBank);
    const bool sold = product && store.IsAvailable() && store.IsOnSale(shop::ProductIds::PiggyBank);
    price->SetText(sold ? FormatText(Translate("Main/shop_iap_piggy_bank_price_info"), product->priceText)
                        : Translate("Main/generic_no_internet"));
    button->SetInteractable(sold || !buys);
    if (value) {
        ShowWords(*value, sold ? ValueTag(*product, static_cast<float>(bank.CurrentReward())) : "");
    }
}

} // namespace ui
