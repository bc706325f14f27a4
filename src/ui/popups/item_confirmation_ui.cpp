#include "ui/popups/item_confirmation_ui.h"

#include "economy/items/catalog.h"
#include "engine/ui/registry.h"
#include "ui/looks/battery_strength.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(ItemConfirmationUI);

void ItemConfirmationUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("ItemName", itemName);
    parts.Bind("Icon", icon);
    parts.Bind("Gain", gain);
    parts.Bind("Confirm", confirmButton);
    parts.Bind("Close", closeButton);
}

void ItemConfirmationUI::OnCreate()
{
    confirmButton->OnClick.Always([this] { Confirm(); });
    closeButton->OnClick.Always([this] { Close(); });
}

void ItemConfirmationUI::ShowConfirmation(std::string_view itemId, std::function<void()> onConfirm)
{
    confirmed = std::move(onConfirm);
    const economy::CatalogItem& item = economy::CatalogDatabase::Instance().GetCatalogItem(itemId);
    const bool isBattery =
        item.Class() == economy::ItemClass::IncomeBoost && !item.Get<economy::IncomeBoost>().IsPermanent();
    itemName->SetText(isBattery ? BatteryStrength(itemId) : item.LocalizedName());
    gain->Show(isBattery ? item.Get<economy::IncomeBoost>().multiplier : 0);
    icon->ShowItem(itemId);
    Open();
}

void ItemConfirmationUI::Confirm()
{
    if (const auto action = std::exchange(confirmed, {})) {
        action();
    }
    Close();
}

} // namespace ui
