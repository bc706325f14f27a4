/*
 * Defines rewards as plain records that list their members. GenericRewardModel holds an item, a
 * currency and a drop table side by side, and BoostRouletteRewardModel adds a multiplier to them.
 * No member names the kind that is set, so a user has to tell it from the contents.
 */
#pragma once

#include "core/types/currency_type.h"

#include <string>

namespace core {

struct ItemRewardModel {
    std::string itemId;
    int amount = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("itemId", self.itemId);
        fields("amount", self.amount);
    }
};

struct CurrencyRewardModel {
    // Soft is also what an unset reward holds, so the type alone doesn't show that a currency is
    // meant.
    CurrencyType type = CurrencyType::Soft;
    // For a soft currency, 600 stands for ten minutes of production.
    int amount = 0; // seconds of production for the soft currencies

    static void Describe(auto& self, auto& fields)
    {
        fields("type", self.type);
        fields("amount", self.amount);
    }
};

struct DropTableRewardModel {
    std::string tableId;
    int amount = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("tableId", self.tableId);
        fields("amount", self.amount);
    }
};

/// One of the three is set.
struct GenericRewardModel {
    ItemRewardModel item;
    CurrencyRewardModel currency;
    DropTableRewardModel dropTable;

    static void Describe(auto& self, auto& fields)
    {
        fields("item", self.item);
        fields("currency", self.currency);
        fields("dropTable", self.dropTable);
    }
};

struct MultiplierRewardModel {
    int value = 0;
    float duration = 0; // seconds

    static void Describe(auto& self, auto& fields)
    {
        fields("value", self.value);
        fields("duration", self.duration);
    }
};

/// Counts as the multiplier when none of the other three is set.
struct BoostRouletteRewardModel : GenericRewardModel {
    MultiplierRewardModel multiplier;

    static void Describe(auto& self, auto& fields)
    {
        // This Describe hides the base's, so without the call the other three would be left out.
        GenericRewardModel::Describe(self, fields);
        fields("multiplier", self.multiplier);
    }
};

} // namespace core
