#include "ui/widgets/price_ui.h"

#include "economy/player/player.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/price_style.h"

namespace ui {

REGISTER_COMPONENT(PriceUI);

using core::CurrencyType;

void PriceUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Icon", icon);
    parts.Bind("Price", price);
}

void PriceUI::SetCost(const economy::Currency& itsCost)
{
    cost = itsCost;
    wasPayable = {};
    icon->SetSource(CurrencyPicture(cost->type));
    price->SetText(cost->ToFormattedString());
    if (IsRunning()) {
        FollowWallet();
    }
}

void PriceUI::OnEnable()
{
    if (cost) {
        FollowWallet();
    }
}

void PriceUI::FollowWallet()
{
    subscriptions.Clear();
    economy::Player& player = economy::Player::Current();
    const auto refresh = [this](const auto&) { Refresh(); };
    switch (cost->type) {
    case CurrencyType::Soft:
        subscriptions += player.softCurrencyWallet.OnChange.Subscribe(refresh);
        break;
    case CurrencyType::SeasonSoft:
        subscriptions += player.seasonSoftCurrencyWallet.OnChange.Subscribe(refresh);
        break;
    case CurrencyType::Ad:
        subscriptions += player.adCurrencyWallet.OnChange.Subscribe(refresh);
        break;
    case CurrencyType::Skill:
        subscriptions += player.skillCurrencyWallet.OnChange.Subscribe(refresh);
        break;
    case CurrencyType::Hard:
    case CurrencyType::Resource:
        break;
    }
    Refresh();
}

void PriceUI::Refresh()
{
    const bool payable = cost->type == CurrencyType::Hard || cost->CanSpend();
    if (payable != wasPayable) {
        wasPayable = payable;
        const bool explains = cost->type == CurrencyType::Ad || cost->type == CurrencyType::Skill;
        Owner().Get<engine::ui::Button>()->SetInteractable(payable || explains);
        engine::ui::ApplyStyle(Owner(), payable ? PriceStyle(cost->type) : "grey");
    }
}

} // namespace ui
