#pragma once

#include "core/types/income_boost_type.h"
#include "economy/currency/currency.h"
#include "economy/items/drop_table.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace economy {

enum class IncomeBoostColor {
    White,
    Blue,
    Green,
    Red,
    Yellow,
    Purple,
    Orange,
    Pink,
    Golden,
    SpaceDog,
    Gear,
    Mystery
};

/// A boost of all income: what a battery holds, or what the roulette and the space dog start.
struct IncomeBoost {
    static constexpr float PermanentDuration = -1;

    std::string id;
    core::IncomeBoostType type = core::IncomeBoostType::Local;
    float duration = 0; // seconds
    float multiplier = 0;
    IncomeBoostColor color = IncomeBoostColor::White;

    bool IsPermanent() const { return duration == PermanentDuration; }

    static void Describe(auto& self, auto& fields)
    {
        fields("Type", self.type);
        fields("Duration", self.duration);
        fields("Multiplier", self.multiplier);
        fields("Color", self.color);
    }
};

/// A boost of the income while the player is away.
struct OfflineBoost {
    float multiplier = 0;
    IncomeBoostColor color = IncomeBoostColor::White;

    static void Describe(auto& self, auto& fields)
    {
        fields("Multiplier", self.multiplier);
        fields("Color", self.color);
    }
};

struct ProfilePortrait {
    std::string spriteId;

    static void Describe(auto& self, auto& fields) { fields("spriteId", self.spriteId); }
};

enum class Tier { Default = -1, Common, Rare, Epic, Legendary };

/// How a box draws its contents.
struct ContainerData {
    Tier tier = Tier::Default;
    std::vector<PrizeDrawSettings> drawSettings; // by drop table
    bool scalableReward = false;                 // more leader cards with each region reached

    const PrizeDrawSettings* SettingsFor(std::string_view dropTableId) const;

    static void Describe(auto& self, auto& fields)
    {
        fields("tier", self.tier);
        fields("drawSettings", self.drawSettings);
        fields("scalableReward", self.scalableReward);
    }
};

// The records of the catalogue's file.

struct CatalogItemContainerInfo {
    std::vector<std::string> itemContents;
    std::vector<std::string> resultTableContents; // each occurrence is one draw

    static void Describe(auto& self, auto& fields)
    {
        fields("ItemContents", self.itemContents);
        fields("ResultTableContents", self.resultTableContents);
    }
};

struct CatalogItemModel {
    struct ConsumableInfo {
        std::uint32_t usageCount = 0;
        static void Describe(auto& self, auto& fields) { fields("UsageCount", self.usageCount); }
    };
    struct Prices {
        int starCredits = 0;
        int adCurrency = 0;
        static void Describe(auto& self, auto& fields)
        {
            fields("SC", self.starCredits);
            fields("AD", self.adCurrency);
        }
    };

    std::string catalogVersion;
    ConsumableInfo consumable;
    std::optional<CatalogItemContainerInfo> container;
    std::string customData; // JSON, by item class
    std::string description;
    std::string displayName; // a localisation term
    bool isStackable = false;
    std::string itemClass;
    std::string itemId;
    Prices virtualCurrencyPrices;

    static void Describe(auto& self, auto& fields)
    {
        fields("CatalogVersion", self.catalogVersion);
        fields("Consumable", self.consumable);
        fields("Container", self.container);
        fields("CustomData", self.customData);
        fields("Description", self.description);
        fields("DisplayName", self.displayName);
        fields("IsStackable", self.isStackable);
        fields("ItemClass", self.itemClass);
        fields("ItemId", self.itemId);
        fields("VirtualCurrencyPrices", self.virtualCurrencyPrices);
    }
};

struct CatalogModel {
    static constexpr std::string_view Path = "Catalog";

    std::string catalogVersion;
    std::vector<CatalogItemModel> catalog;
    std::vector<DropTable> dropTables;

    static void Describe(auto& self, auto& fields)
    {
        fields("CatalogVersion", self.catalogVersion);
        fields("Catalog", self.catalog);
        fields("DropTables", self.dropTables);
    }
};

enum class ItemClass { IncomeBoost, LootBox, SuperWorker, OfflineBoost, NoAds, ProfilePortrait };

/// The class's name in the catalogue and in saves.
std::string ToText(ItemClass itemClass);
std::optional<ItemClass> ToItemClass(std::string_view text);

/// One thing that the player can own.
class CatalogItem {
public:
    /// Throws std::invalid_argument for an unknown class or unreadable custom data.
    explicit CatalogItem(CatalogItemModel record);
    /// A box that exists only to be opened at once: so many draws from one table.
    static CatalogItem FromDropTable(std::string_view tableId, int draws);

    const std::string& ItemId() const { return model.itemId; }
    ItemClass Class() const { return itemClass; }
    bool IsStackable() const { return model.isStackable; }
    std::uint32_t UsageCount() const { return model.consumable.usageCount; }
    const std::optional<CatalogItemContainerInfo>& Container() const { return model.container; }
    /// In hard currency if it has such a price, else in ad currency; free things cost 0 soft currency.
    Currency Price() const;
    /// Whole; 0 when it isn't sold for that.
    int PriceIn(core::CurrencyType currency) const;

    const std::string& DisplayName() const { return model.displayName; }
    std::string LocalizedName() const;

    /// What the item's class adds: IncomeBoost, OfflineBoost, ProfilePortrait or ContainerData. Throws
    /// std::bad_variant_access for another one.
    template <class Data>
    const Data& Get() const
    {
        return std::get<Data>(data);
    }

private:
    CatalogItemModel model;
    ItemClass itemClass;
    std::variant<std::monostate, IncomeBoost, OfflineBoost, ProfilePortrait, ContainerData> data;
};

class CatalogDatabase {
public:
    /// Throws std::invalid_argument when an id occurs twice or a drop table leads back to itself.
    explicit CatalogDatabase(const CatalogModel& model);

    static const CatalogDatabase& Instance();

    /// In the order of the file.
    const std::vector<std::unique_ptr<const CatalogItem>>& Items() const { return items; }
    std::vector<const CatalogItem*> ItemsOf(ItemClass itemClass) const;

    /// None when there is no such item or table.
    const CatalogItem* FindItem(std::string_view id) const;
    const DropTable* FindDropTable(std::string_view id) const;
    /// The same, but a missing one is an error: these throw std::out_of_range.
    const CatalogItem& GetCatalogItem(std::string_view id) const;
    const DropTable& GetDropTable(std::string_view id) const;

private:
    std::vector<std::unique_ptr<const CatalogItem>> items;
    std::map<std::string, const CatalogItem*, std::less<>> itemsById;
    std::map<std::string, DropTable, std::less<>> dropTables;
};

} // namespace economy
