#include "shop/chest_shop.h"

#include "economy/game_context.h"
#include "economy/items/item_ids.h"
#include "economy/items/prize_drawer.h"
#include "economy/player/player.h"

#include <algorithm>
#include <array>
#include <limits>

namespace shop {

using economy::CatalogDatabase;

std::vector<Sale> Chests()
{
    using namespace economy::ItemIds;
    constexpr std::array chests{Common00LootBox, Rare00LootBox, Epic00LootBox, Epic01LootBox,
                                Legendary00LootBox};
    std::vector<Sale> sales;
    for (const std::string_view chest : chests) {
        const economy::CatalogItem& item = CatalogDatabase::Instance().GetCatalogItem(chest);
        const auto grant = [id = item.ItemId()] {
            economy::Context().itemEarned(id, economy::ItemSource::Shop);
            economy::Inventory& inventory = economy::Player::Current().inventory;
            return [id, contents = inventory.OpenLootBox(inventory.Add(id))] {
                economy::Context().feedback->ShowLootBox(id, contents);
            };
        };
        sales.push_back({.id = item.ItemId(),
                         .price = item.Price(),
                         .hardSource = economy::HardCurrencySpentSource::LootBox,
                         .adSource = economy::AdCurrencySpentSource::LootBox,
                         .grant = grant});
    }
    return sales;
}

int CardsIn(std::string_view boxId)
{
    const economy::CatalogItem& item = CatalogDatabase::Instance().GetCatalogItem(boxId);
    const auto& draws = item.Container()->resultTableContents;
    const int written = static_cast<int>(draws.size());
    return item.Get<economy::ContainerData>().scalableReward && !draws.empty()
               ? economy::ContainerRewardCountCalculator::GetCount(draws.front(), written)
               : written;
}

float CardPriceInChests()
{
    float least = std::numeric_limits<float>::max();
    for (const Sale& chest : Chests()) {
        least = std::min(least, static_cast<float>(chest.price.IntValue()) /
                                    static_cast<float>(std::max(CardsIn(chest.id), 1)));
    }
    return least;
}

} // namespace shop
