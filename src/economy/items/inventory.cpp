#include "economy/items/inventory.h"

#include "economy/items/item_ids.h"
#include "engine/base/log.h"
#include "engine/data/new_id.h"
#include "services/play_statistics.h"

#include <algorithm>
#include <set>
#include <stdexcept>

namespace economy {

using core::ItemInstance;

Inventory::Inventory(core::InventoryModel& theModel, services::PlayStatistics& theStatistics,
                     DropTablePrizeDrawer theDrawer)
    : model(theModel), statistics(theStatistics), drawer(std::move(theDrawer))
{
    std::erase(model.inventory, nullptr);
    std::set<std::string> ids;
    for (const ItemReference& item : model.inventory) {
        while (!ids.insert(item->itemInstanceId).second) {
            engine::Log::Error("[Inventory] Two items share the id {}; {} gets a new one",
                               item->itemInstanceId, item->itemId);
            item->itemInstanceId = engine::NewId();
        }
    }
}

std::vector<ItemReference> Inventory::ItemsOf(ItemClass itemClass) const
{
    std::vector<ItemReference> found;
    std::ranges::copy_if(model.inventory, std::back_inserter(found),
                         [name = ToText(itemClass)](const auto& item) { return item->itemClass == name; });
    return found;
}

std::vector<std::string> Inventory::AcquiredSuperWorkers() const
{
    std::vector<std::string> ids;
    for (const ItemReference& leader : ItemsOf(ItemClass::SuperWorker)) {
        if (leader->remainingUses > 0 || leader->customProperties.Get<int>("Level").value_or(0) > 0) {
            ids.push_back(leader->itemId);
        }
    }
    return ids;
}

bool Inventory::HasPermanentOfflineBoost() const
{
    return HasItem(ItemIds::PermanentOfflineBoost);
}

ItemReference Inventory::FindByInstanceId(std::string_view instanceId) const
{
    const auto found = std::ranges::find(model.inventory, instanceId, &ItemInstance::itemInstanceId);
    return found == model.inventory.end() ? nullptr : *found;
}

ItemReference Inventory::FindByItemId(std::string_view itemId) const
{
    const auto found = std::ranges::find(model.inventory, itemId, &ItemInstance::itemId);
    return found == model.inventory.end() ? nullptr : *found;
}

ItemReference Inventory::NewItem(const CatalogItem& item) const
{
    auto instance = std::make_shared<ItemInstance>();
    instance->itemId = item.ItemId();
    instance->itemClass = ToText(item.Class());
    instance->remainingUses = item.UsageCount();
    if (item.Container()) {
        instance->bundleContents = drawer.DrawContents(item);
    }
    return instance;
}

ItemReference Inventory::Add(std::string_view itemId, int count)
{
    return Add(CatalogDatabase::Instance().GetCatalogItem(itemId), count);
}

ItemReference Inventory::Add(const CatalogItem& item, int count)
{
    if (count < 0) {
        throw std::invalid_argument("Count can't be lower than 0");
    }
    if (count > 1 && !item.IsStackable()) {
        throw std::invalid_argument("Trying to add more than 1 non-stackable item. " + item.ItemId());
    }
    ItemReference instance = item.IsStackable() ? FindByItemId(item.ItemId()) : nullptr;
    if (!instance) {
        instance = NewItem(item);
        if (item.IsStackable()) {
            instance->remainingUses = 0;
        }
        model.inventory.push_back(instance);
    }
    if (item.IsStackable()) {
        instance->remainingUses += static_cast<std::uint32_t>(count) * item.UsageCount();
    }
    Announce(item, instance, count);
    return instance;
}

std::vector<ItemReference> Inventory::Add(std::span<const std::string> itemIds)
{
    std::vector<ItemReference> added;
    std::vector<std::string> seen;
    for (const std::string& id : itemIds) {
        if (std::ranges::count(seen, id) > 0) {
            continue;
        }
        seen.push_back(id);
        const CatalogItem& item = CatalogDatabase::Instance().GetCatalogItem(id);
        const int count = static_cast<int>(std::ranges::count(itemIds, id));
        if (item.IsStackable()) {
            added.push_back(Add(item, count));
        } else {
            for (int i = 0; i < count; ++i) {
                added.push_back(Add(item, 1));
            }
        }
    }
    return added;
}

void Inventory::Announce(const CatalogItem& item, const ItemReference& instance, int count)
{
    switch (item.Class()) {
    case ItemClass::SuperWorker:
        statistics.EarnSuperWorkerCards(count);
        OnSuperWorkersObtained.Raise(instance, count);
        break;
    case ItemClass::LootBox:
        statistics.EarnLootBox();
        OnLootBoxObtained.Raise();
        break;
    case ItemClass::IncomeBoost:
        OnIncomeBoostObtained.Raise();
        break;
    default:
        break;
    }
}

bool Inventory::Remove(const ItemReference& item)
{
    const auto owned = std::ranges::find(model.inventory, item);
    if (!item || owned == model.inventory.end()) {
        engine::Log::Warning("[Inventory] {} can't be used: the player doesn't have it any more",
                             item ? item->itemId : "An item");
        return false;
    }
    if (item->remainingUses > 1) {
        --item->remainingUses;
    } else {
        model.inventory.erase(owned);
    }
    return true;
}

OpenedItems Inventory::OpenLootBox(const ItemReference& box)
{
    return Remove(box) ? GiveContents(box->itemId, box->bundleContents) : OpenedItems();
}

OpenedItems Inventory::GiveContents(const std::string& boxId, const std::vector<std::string>& contents)
{
    // What the catalogue no longer has, an old box can't give.
    std::vector<std::string> known;
    std::ranges::copy_if(contents, std::back_inserter(known), [](const std::string& id) {
        const bool isKnown = CatalogDatabase::Instance().FindItem(id) != nullptr;
        if (!isKnown) {
            engine::Log::Error("[Inventory] A box held {}, which doesn't exist", id);
        }
        return isKnown;
    });
    Add(known);
    OpenedItems opened;
    for (const std::string& id : known) {
        const auto before = std::ranges::find(opened, id, &OpenedItem::itemId);
        if (before != opened.end()) {
            ++before->count;
        } else if (const ItemReference owned = FindByItemId(id)) {
            opened.emplace_back(id, 1, static_cast<int>(owned->remainingUses));
        }
    }
    Context().itemConsumed(boxId);
    OnLootBoxConsumed.Raise(boxId);
    return opened;
}

bool Inventory::ApplyIncomeBoost(const ItemReference& battery)
{
    const CatalogItem* item = battery ? CatalogDatabase::Instance().FindItem(battery->itemId) : nullptr;
    if (!item || std::ranges::count(model.inventory, battery) == 0 ||
        !Context().activateGlobalBoost(item->Get<IncomeBoost>())) {
        return false;
    }
    Remove(battery);
    Context().itemConsumed(battery->itemId);
    OnIncomeBoostConsumed.Raise();
    return true;
}

} // namespace economy
