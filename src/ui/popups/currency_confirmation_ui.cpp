#include "ui/popups/currency_confirmation_ui.h"

#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/format/value_format.h"
#include "ui/hud/persistent_ui.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/price_style.h"
#include "ui/popups/no_money_ui.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(CurrencyConfirmationUI);

void CurrencyConfirmationUI::Bind(engine::ui::Parts& parts)
{
    ConfirmationPopup::Bind(parts);
    parts.Bind("Icon", icon);
    parts.Bind("Price", price);
}

void CurrencyConfirmationUI::ShowConfirmation(std::string_view title, std::string_view body, Cost askedCost,
                                              Action onConfirm, Action onCancel, Action onNoMoney)
{
    const economy::Currency now = askedCost();
    if (!now.CanSpend()) {
        PersistentUI::Current()->Find<NoMoneyUI>()->Show(now.type, std::move(onNoMoney), std::move(onCancel));
        return;
    }
    SetTexts(title, body);
    cost = std::move(askedCost);
    confirmed = std::move(onConfirm);
    cancelled = std::move(onCancel);
    icon->SetSource(CurrencyPicture(now.type));
    engine::ui::ApplyStyle(ConfirmButton().Owner(), PriceStyle(now.type));
    ShowPrice();
    Open();
}

void CurrencyConfirmationUI::ShowPrice() const
{
    if (cost) {
        price->SetText(foundation::NumberFormatter::ToSpacedThousandString(cost().IntValue()));
    }
}

void CurrencyConfirmationUI::Confirm()
{
    cancelled = {};
    if (const Action action = std::exchange(confirmed, {})) {
        action();
    }
    Close();
}

void CurrencyConfirmationUI::OnClosed()
{
    ConfirmationPopup::OnClosed();
    if (const Action action = std::exchange(cancelled, {})) {
        action();
    }
}

} // namespace ui
