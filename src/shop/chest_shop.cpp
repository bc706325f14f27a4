/*
 * Builds the sales of the leader chests and works out what each holds, from the tables that it
 * draws from. CardPriceInChests() puts the two together for a price per card.
 */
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
    // The sales come out in this order.
    constexpr std::array chests{Common00LootBox, Rare00LootBox, Epic00LootBox, Epic01LootBox,
                                Legendary00LootBox};
    std::vector<Sale> sales;
    for (const std::string_view chest : chests) {
        const economy::CatalogItem& item = CatalogDatabase::Instance().GetCatalogItem(chest);
        const auto grant = [id = item.ItemId()] {
            economy::Context().itemEarned(id, economy::ItemSource::Shop);
            economy::Inventory& inventory = economy::Player::Current().inventory;
            // The box is opened here, while the grant runs, and not when the returned function is
            // called. The player has the contents even if they are never shown.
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

ChestContents ContentsOf(std::string_view boxId)
{
    const CatalogDatabase& catalog = CatalogDatabase::Instance();
    const economy::CatalogItem& box = catalog.GetCatalogItem(boxId);
    const auto& data = box.Get<economy::ContainerData>();
    const auto& draws = box.Container()->resultTableContents;
    // Finds the first table with leaders; a box without one is all batteries. Draws from that same
    // table count as cards and the others as batteries, so one battery table and three times the
    // leader table make 3 cards and 1 battery.
    const auto leaders = std::ranges::find_if(
        draws, [&](const std::string& table) { return catalog.GetDropTable(table).HoldsSuperWorkers(); });
    if (leaders == draws.end()) {
        return {.batteries = static_cast<int>(draws.size())};
    }
    const int cards = static_cast<int>(std::ranges::count(draws, *leaders));
    const auto known = economy::DropTablePrizeDrawer().ValidNodes(catalog.GetDropTable(*leaders)).size();
    const economy::PrizeDrawSettings* settings = data.SettingsFor(*leaders);
    // Just the cards grow with a scalable reward; the batteries stay at one for each draw.
    return {.cards = data.scalableReward ? economy::ContainerRewardCountCalculator::GetCount(*leaders, cards)
                                         : cards,
            .leaders = std::min(settings ? std::max(1, settings->minVariety) : 1, static_cast<int>(known)),
            .batteries = static_cast<int>(draws.size()) - cards};
}

float CardPriceInChests()
{
    float least = std::numeric_limits<float>::max();
    for (const Sale& chest : Chests()) {
        // A battery is worth more than a card, so that this is rather too little than too much.
        const ChestContents contents = ContentsOf(chest.id);
        // A chest for 100 with 9 cards and 1 battery gives 10, one for 300 with 38 and 2 gives
        // 7.5, so the result is 7.5. An empty chest counts as one card, to avoid dividing by zero.
        least = std::min(least, static_cast<float>(chest.price.IntValue()) /
                                    static_cast<float>(std::max(contents.cards + contents.batteries, 1)));
    }
    return least;
}

} // namespace shop
