#pragma once

#include "core/save/inventory_model.h"
#include "economy/game_context.h"
#include "economy/items/catalog.h"
#include "economy/items/prize_drawer.h"
#include "engine/base/event.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace services {
class PlayStatistics;
}

namespace economy {

/// An owned item, or a stack of them. It can still be read when the player no longer has it.
using ItemReference = std::shared_ptr<core::ItemInstance>;

/// Everything that the player owns, over its saved record.
class Inventory {
public:
    Inventory(core::InventoryModel& model, services::PlayStatistics& statistics,
              DropTablePrizeDrawer drawer = DropTablePrizeDrawer());

    const core::RecordList<core::ItemInstance>& Items() const { return model.inventory; }
    std::vector<ItemReference> ItemsOf(ItemClass itemClass) const;
    /// The leaders that the player has met: unlocked, or with cards in his hands.
    std::vector<std::string> AcquiredSuperWorkers() const;

    bool HasItem(std::string_view itemId) const { return FindByItemId(itemId) != nullptr; }
    bool HasPermanentOfflineBoost() const;
    /// None when there is no such item. Several may share an item id; this gives the first.
    ItemReference FindByInstanceId(std::string_view instanceId) const;
    ItemReference FindByItemId(std::string_view itemId) const;

    // These give what received the units. Throw std::out_of_range for an item that the catalogue lacks, and
    // std::invalid_argument for several units at once of what doesn't stack.
    ItemReference Add(std::string_view itemId, int count = 1);
    ItemReference Add(const CatalogItem& item, int count);
    std::vector<ItemReference> Add(std::span<const std::string> itemIds);

    /// Uses the item once; the last use takes it away. False when the player doesn't have it any more.
    bool Remove(const ItemReference& item);

    /// Takes the box and gives its contents; nothing when the player doesn't have it any more.
    OpenedItems OpenLootBox(const ItemReference& box);
    /// Gives the contents of a box that the player need not have owned.
    OpenedItems GiveContents(const std::string& boxId, const std::vector<std::string>& contents);

    /// Starts a battery and uses it up. False, and the battery stays, when it can't be started.
    bool ApplyIncomeBoost(const ItemReference& battery);

    /// After the item is there with all its units. Each addition raises its event once.
    engine::Event<> OnLootBoxObtained;
    engine::Event<> OnIncomeBoostObtained;
    engine::Event<const ItemReference&, int> OnSuperWorkersObtained; // with the number of new cards
    engine::Event<const std::string&> OnLootBoxConsumed;             // with the box's item id
    engine::Event<> OnIncomeBoostConsumed;

private:
    ItemReference NewItem(const CatalogItem& item) const;
    void Announce(const CatalogItem& item, const ItemReference& instance, int count);

    core::InventoryModel& model;
    services::PlayStatistics& statistics;
    DropTablePrizeDrawer drawer;
};

} // namespace economy
