#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace economy {

struct DropTableNode {
    static constexpr std::string_view TableType = "TableId";

    std::string resultItemType;
    std::string resultItem; // an item, or another table when the type says so
    float weight = 0;

    bool NamesTable() const { return resultItemType == TableType; }

    static void Describe(auto& self, auto& fields)
    {
        fields("ResultItemType", self.resultItemType);
        fields("ResultItem", self.resultItem);
        fields("Weight", self.weight);
    }
};

struct DropTable {
    /// Tables whose id starts so hold leader cards and are drawn by rules of their own.
    static constexpr std::string_view SuperWorkerTable = "super_worker_table";

    std::string tableId;
    std::vector<DropTableNode> nodes;

    bool HoldsSuperWorkers() const;

    static void Describe(auto& self, auto& fields)
    {
        fields("TableId", self.tableId);
        fields("Nodes", self.nodes);
    }
};

/// How many different leaders one box may hold: at least `minVariety`, fewer than `maxVariety`.
struct PrizeDrawSettings {
    std::string dropTableId;
    int minVariety = 0;
    int maxVariety = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("dropTableId", self.dropTableId);
        fields("minVariety", self.minVariety);
        fields("maxVariety", self.maxVariety);
    }
};

/// The settings for boxes that are made for a reward, by the number of cards in them.
struct DropTableContainerData {
    static constexpr std::string_view Path = "DropTableContainerData";

    struct Entry {
        int id = 0;
        int cardsMax = 0;
        int varietyMin = 0;
        int varietyMax = 0;

        static void Describe(auto& self, auto& fields)
        {
            fields("id", self.id);
            fields("cardsMax", self.cardsMax);
            fields("varietyMin", self.varietyMin);
            fields("varietyMax", self.varietyMax);
        }
    };
    std::vector<Entry> entries;

    /// The entry for the smallest boxes that hold so many cards; the last one for more than all of them do.
    PrizeDrawSettings SettingsForAmount(int amount) const;

    static void Describe(auto& self, auto& fields) { fields("entries", self.entries); }
};

} // namespace economy
