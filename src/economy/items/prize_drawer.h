#pragma once

#include "core/types/hangar_id.h"
#include "economy/items/catalog.h"
#include "foundation/random/random_provider.h"

#include <functional>
#include <string>
#include <vector>

namespace economy {

/// Turns drop tables into items. Leader tables only give leaders that the player can use: those of his
/// hangars and those he has already.
class DropTablePrizeDrawer {
public:
    struct Sources {
        std::function<std::vector<core::HangarId>()> availableHangars;
        std::function<std::vector<std::string>()> availableWorkers; // ids of leaders
    };

    /// From the running game.
    DropTablePrizeDrawer();
    explicit DropTablePrizeDrawer(
        Sources sources, const CatalogDatabase& catalog = CatalogDatabase::Instance(),
        foundation::IRandomProvider& random = foundation::RandomProvider::Instance());

    /// A table that names other tables gives items of theirs. An empty table gives nothing.
    std::vector<std::string> DrawItems(const DropTable& table, int count,
                                       const PrizeDrawSettings* settings) const;
    std::vector<std::string> DrawItems(std::string_view tableId, int count) const;

    /// What a new box of this kind holds.
    std::vector<std::string> DrawContents(const CatalogItem& box) const;

    using Nodes = std::vector<const DropTableNode*>;
    /// Those of a table of leaders that can come up.
    Nodes ValidNodes(const DropTable& table) const;

private:
    Nodes PickVariety(Nodes nodes, const PrizeDrawSettings& settings) const;

    Sources sources;
    const CatalogDatabase& catalog;
    foundation::IRandomProvider& random;
};

namespace ContainerRewardCountCalculator {

/// How many cards a box gives that is written down with `count` draws from the table: leader boxes grow with
/// the regions that the player has reached.
int GetCount(std::string_view tableId, int count);
int GetCount(const std::vector<core::HangarId>& availableHangars, std::string_view tableId, int count);

} // namespace ContainerRewardCountCalculator

} // namespace economy
