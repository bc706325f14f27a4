#include "ui/popups/detailed_confirmation_popup.h"

#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/format/value_format.h"
#include "foundation/text/localization.h"
#include "ui/hud/persistent_ui.h"
#include "ui/looks/item_picture.h"
#include "ui/looks/price_style.h"
#include "ui/popups/no_money_ui.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(DetailedConfirmationPopup);

DetailedConfirmationPopup& DetailedConfirmationPopup::Get()
{
    return *PersistentUI::Current()->Find<DetailedConfirmationPopup>();
}

void DetailedConfirmationPopup::Bind(engine::ui::Parts& parts)
{
    ConfirmationPopup::Bind(parts);
    parts.Bind("ElementName", elementNameText);
    parts.Bind("Icon", icon);
    parts.Bind("Price", price);
    parts.Bind("Note", noteText);
}

void DetailedConfirmationPopup::Setup(std::string_view elementName, std::function<void()> onConfirm,
                                      const economy::Currency& itsCost, std::string_view note)
{
    elementNameText->SetText(elementName);
    confirmed = std::move(onConfirm);
    cost = itsCost;
    const bool isFree = cost->IntValue() == 0;
    icon->SetSource(CurrencyPicture(cost->type));
    icon->Owner().SetActive(!isFree);
    engine::ui::ApplyStyle(ConfirmButton().Owner(), isFree ? "green" : PriceStyle(cost->type));
    price->SetText(isFree ? foundation::Translate("Main/generic_yes")
                          : foundation::NumberFormatter::ToSpacedThousandString(cost->IntValue()));
    noteText->Owner().SetActive(!note.empty());
    noteText->SetText(note);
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
