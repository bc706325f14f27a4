#include "economy/items/catalog.h"

#include "economy/items/item_ids.h"
#include "economy/tables/database_assets.h"
#include "engine/base/log.h"
#include "foundation/data/enum.h"
#include "foundation/text/localized_text.h"
#include "foundation/text/time_format.h"

#include <algorithm>
#include <set>
#include <stdexcept>

namespace economy {

using core::CurrencyType;

namespace {

constexpr std::string_view ClassSuffix = "CatalogItem";

template <class Data>
Data ReadCustomData(const CatalogItemModel& model)
{
    Data data;
    std::string error;
    if (!engine::FromJson(model.customData, data, &error)) {
        throw std::invalid_argument("the custom data of " + model.itemId + " can't be read: " + error);
    }
    return data;
}

} // namespace

std::string ToText(ItemClass itemClass)
{
    return std::string(foundation::EnumName(itemClass)).append(ClassSuffix);
}

std::optional<ItemClass> ToItemClass(std::string_view text)
{
    ItemClass itemClass{};
    const bool isClass =
        text.ends_with(ClassSuffix) &&
        foundation::TryParseEnum(text.substr(0, text.size() - ClassSuffix.size()), itemClass);
    return isClass ? std::optional(itemClass) : std::nullopt;
}

const PrizeDrawSettings* ContainerData::SettingsFor(std::string_view dropTableId) const
{
    const auto found = std::ranges::find(drawSettings, dropTableId, &PrizeDrawSettings::dropTableId);
    return found == drawSettings.end() ? nullptr : &*found;
}

CatalogItem::CatalogItem(CatalogItemModel record) : model(std::move(record))
{
    const auto known = ToItemClass(model.itemClass);
    if (!known) {
        throw std::invalid_argument("there is no item class \"" + model.itemClass + "\"");
    }
    itemClass = *known;
    switch (itemClass) {
    case ItemClass::IncomeBoost:
        data = ReadCustomData<IncomeBoost>(model);
        std::get<IncomeBoost>(data).id = model.itemId;
        break;
    case ItemClass::LootBox:
        data = ReadCustomData<ContainerData>(model);
        break;
    case ItemClass::OfflineBoost:
        data = ReadCustomData<OfflineBoost>(model);
        break;
    case ItemClass::ProfilePortrait:
        data = ReadCustomData<ProfilePortrait>(model);
        break;
    case ItemClass::SuperWorker:
    case ItemClass::NoAds:
        break;
    }
}

CatalogItem CatalogItem::FromDropTable(std::string_view tableId, int draws)
{
    const ContainerData data{
        Tier::Common, {JsonDatabase<DropTableContainerData>().SettingsForAmount(draws)}, false};
    CatalogItemModel record;
    record.itemClass = economy::ToText(ItemClass::LootBox);
    record.itemId = ItemIds::LaunchRocketLootBox00;
    record.consumable.usageCount = 1;
    record.container = {{}, std::vector(std::max(0, draws), std::string(tableId))};
    record.customData = engine::ToJson(data);
    return CatalogItem(std::move(record));
}

Currency CatalogItem::Price() const
{
    const auto& prices = model.virtualCurrencyPrices;
    return prices.starCredits != 0  ? Currency(prices.starCredits, CurrencyType::Hard)
           : prices.adCurrency != 0 ? Currency(prices.adCurrency, CurrencyType::Ad)
                                    : Currency(0, CurrencyType::Soft);
}

int CatalogItem::PriceIn(CurrencyType currency) const
{
    const auto& prices = model.virtualCurrencyPrices;
    return currency == CurrencyType::Hard ? prices.starCredits
           : currency == CurrencyType::Ad ? prices.adCurrency
                                          : 0;
}

std::string CatalogItem::LocalizedName() const
{
    const foundation::LocalizedText name(model.displayName);
    switch (itemClass) {
    case ItemClass::IncomeBoost: {
        const auto& boost = Get<IncomeBoost>();
        return boost.IsPermanent()
                   ? name.Format(boost.multiplier)
                   : foundation::TimeFormatter::FormatSingleUnit(static_cast<double>(boost.duration));
    }
    case ItemClass::OfflineBoost:
        return name.Format(Get<OfflineBoost>().multiplier);
    default:
        return name.Value();
    }
}

CatalogDatabase::CatalogDatabase(const CatalogModel& model)
{
    for (const CatalogItemModel& record : model.catalog) {
        if (!ToItemClass(record.itemClass)) {
            engine::Log::Error("Failed to create {}.", record.itemClass);
            continue;
        }
        const auto& item = items.emplace_back(std::make_unique<const CatalogItem>(record));
        if (!itemsById.emplace(item->ItemId(), item.get()).second) {
            throw std::invalid_argument("the item " + item->ItemId() + " stands in the catalogue twice");
        }
    }
    for (const DropTable& table : model.dropTables) {
        if (!dropTables.emplace(table.tableId, table).second) {
            throw std::invalid_argument("the drop table " + table.tableId + " stands in the catalogue twice");
        }
    }
    // A drawing from a table that leads back to itself might never end.
    std::set<std::string> path;
    const std::function<void(const DropTable&)> follow = [&](const DropTable& table) {
        if (!path.insert(table.tableId).second) {
            throw std::invalid_argument("the drop table " + table.tableId + " leads back to itself");
        }
        for (const DropTableNode& node : table.nodes) {
            if (node.NamesTable()) {
                follow(GetDropTable(node.resultItem));
            }
        }
        path.erase(table.tableId);
    };
    for (const auto& [id, table] : dropTables) {
        follow(table);
    }
}

const CatalogDatabase& CatalogDatabase::Instance()
{
    static const CatalogDatabase database(JsonDatabase<CatalogModel>());
    return database;
}

std::vector<const CatalogItem*> CatalogDatabase::ItemsOf(ItemClass itemClass) const
{
    std::vector<const CatalogItem*> found;
    for (const auto& item : items) {
        if (item->Class() == itemClass) {
            found.push_back(item.get());
        }
    }
    return found;
}

const CatalogItem* CatalogDatabase::FindItem(std::string_view id) const
{
    const auto found = itemsById.find(id);
    return found == itemsById.end() ? nullptr : found->second;
}

const DropTable* CatalogDatabase::FindDropTable(std::string_view id) const
{
    const auto found = dropTables.find(id);
    return found == dropTables.end() ? nullptr : &found->second;
}

const CatalogItem& CatalogDatabase::GetCatalogItem(std::string_view id) const
{
    if (const CatalogItem* item = FindItem(id)) {
        return *item;
    }
    engine::Log::Error("Catalog item not found. Id: {}", id);
    throw std::out_of_range("there is no item " + std::string(id));
}

const DropTable& CatalogDatabase::GetDropTable(std::string_view id) const
{
    if (const DropTable* table = FindDropTable(id)) {
        return *table;
    }
    engine::Log::Error("Drop table not found. Id: {}", id);
    throw std::out_of_range("there is no drop table " + std::string(id));
}

} // namespace economy
