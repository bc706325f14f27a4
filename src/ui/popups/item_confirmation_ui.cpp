#include "ui/popups/item_confirmation_ui.h"

#include "economy/items/catalog.h"
#include "engine/ui/registry.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(ItemConfirmationUI);

void ItemConfirmationUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("ItemName", itemName);
    parts.Bind("Icon", icon);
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
    itemName->SetText(economy::CatalogDatabase::Instance().GetCatalogItem(itemId).LocalizedName());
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
