#include "ui/feedback/item_icon.h"

#include "economy/items/catalog.h"
#include "engine/ui/registry.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(ItemIcon);

void ItemIcon::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Picture", picture);
    parts.Bind("Strength", strength);
}

void ItemIcon::ShowPicture(const std::string& source)
{
    picture->SetSource(source);
    strength->Owner().SetActive(false);
}

void ItemIcon::ShowItem(std::string_view itemId)
{
    const economy::CatalogItem* item = economy::CatalogDatabase::Instance().FindItem(itemId);
    if (item && item->Class() == economy::ItemClass::IncomeBoost) {
        ShowBoost(itemId, item->Get<economy::IncomeBoost>().multiplier);
    } else if (item && item->Class() == economy::ItemClass::OfflineBoost) {
        ShowBoost(itemId, item->Get<economy::OfflineBoost>().multiplier);
    } else {
        ShowPicture(ItemPicture(itemId));
    }
}

void ItemIcon::ShowBoost(std::string_view boostId, float multiplier)
{
    ShowPicture(ItemPicture(boostId));
    strength->SetText(fmt::format("{}x", multiplier));
    strength->Owner().SetActive(true);
    // As large beside the picture in every place, but never too small to read.
    const glm::vec2 size = Owner().rect->Size();
    strength->Area().SetScale(std::max(0.62f, std::min(size.x, size.y) / 360));
}

void ItemIcon::ShowCurrency(const economy::Currency& amount)
{
    ShowPicture(LargeCurrencyPicture(amount));
}

} // namespace ui
