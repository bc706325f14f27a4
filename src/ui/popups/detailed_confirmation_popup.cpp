#include "ui/popups/detailed_confirmation_popup.h"

#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/format/value_format.h"
#include "ui/hud/persistent_ui.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/price_style.h"
#include "ui/popups/no_money_ui.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(DetailedConfirmationPopup);

void DetailedConfirmationPopup::Bind(engine::ui::Parts& parts)
{
    ConfirmationPopup::Bind(parts);
    parts.Bind("ElementName", elementNameText);
    parts.Bind("Icon", icon);
    parts.Bind("Price", price);
}

void DetailedConfirmationPopup::Setup(std::string_view elementName, std::function<void()> onConfirm,
                                      const economy::Currency& itsCost)
{
    elementNameText->SetText(elementName);
    confirmed = std::move(onConfirm);
    cost = itsCost;
    icon->SetSource(CurrencyPicture(cost->type));
    engine::ui::ApplyStyle(ConfirmButton().Owner(), PriceStyle(cost->type));
    price->SetText(foundation::NumberFormatter::ToSpacedThousandString(cost->IntValue()));
    Open();
}

void DetailedConfirmationPopup::Confirm()
{
    const bool payable = cost->CanSpend();
    if (const auto action = std::exchange(confirmed, {}); payable && action) {
        action();
    }
    Close();
    if (!payable) {
        PersistentUI::Current()->Find<NoMoneyUI>()->Show(cost->type);
    }
}

} // namespace ui
