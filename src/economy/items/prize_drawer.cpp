#include "economy/items/prize_drawer.h"

#include "core/by_type.h"
#include "economy/balance/balance_of.h"
#include "economy/game_context.h"
#include "economy/items/inventory.h"
#include "economy/remote_settings.h"
#include "economy/tables/database_assets.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace economy {

using core::HangarId;

DropTablePrizeDrawer::DropTablePrizeDrawer()
    : DropTablePrizeDrawer({[] { return Context().availableHangars(); },
                            [] { return core::Get<Inventory>().AcquiredSuperWorkers(); }})
{
}

DropTablePrizeDrawer::DropTablePrizeDrawer(Sources theSources, const CatalogDatabase& theCatalog,
                                           foundation::IRandomProvider& theRandom)
    : sources(std::move(theSources)), catalog(theCatalog), random(theRandom)
{
}

std::vector<std::string> DropTablePrizeDrawer::DrawItems(const DropTable& table, int count,
                                                         const PrizeDrawSettings* settings) const
{
    Nodes nodes;
    int once = 0; // that many come up for certain, so that no box holds fewer leaders than were picked for it
    if (table.HoldsSuperWorkers()) {
        nodes = ValidNodes(table);
        if (count > 1 || settings) {
            nodes = PickVariety(std::move(nodes),
                                settings ? *settings
                                         : JsonDatabase<DropTableContainerData>().SettingsForAmount(count));
            once = static_cast<int>(nodes.size());
        }
    } else {
        for (const DropTableNode& node : table.nodes) {
            nodes.push_back(&node);
        }
    }
    std::vector<std::string> items;
    for (int i = 0; i < count && !nodes.empty(); ++i) {
        const DropTableNode& node =
            i < once ? *nodes[i]
                     : *foundation::RandomUtils::WeightedRandom(
                           nodes, [](const DropTableNode* one) { return one->weight; }, random);
        if (!node.NamesTable()) {
            items.push_back(node.resultItem);
            continue;
        }
        for (auto& item : DrawItems(catalog.GetDropTable(node.resultItem), 1, nullptr)) {
            items.push_back(std::move(item));
        }
    }
    return items;
}

std::vector<std::string> DropTablePrizeDrawer::DrawItems(std::string_view tableId, int count) const
{
    return DrawItems(catalog.GetDropTable(tableId), count, nullptr);
}

std::vector<std::string> DropTablePrizeDrawer::DrawContents(const CatalogItem& box) const
{
    const CatalogItemContainerInfo& container = *box.Container();
    const auto& data = box.Get<ContainerData>();

    std::vector<std::pair<std::string, int>> draws; // in the order in which the tables are first named
    for (const std::string& tableId : container.resultTableContents) {
        const auto known = std::ranges::find(draws, tableId, &std::pair<std::string, int>::first);
        if (known == draws.end()) {
            draws.emplace_back(tableId, 1);
        } else {
            ++known->second;
        }
    }
    std::vector<std::string> contents = container.itemContents;
    for (const auto& [tableId, written] : draws) {
        const int count =
            data.scalableReward
                ? ContainerRewardCountCalculator::GetCount(sources.availableHangars(), tableId, written)
                : written;
        for (auto& item : DrawItems(catalog.GetDropTable(tableId), count, data.SettingsFor(tableId))) {
            contents.push_back(std::move(item));
        }
    }
    return contents;
}

DropTablePrizeDrawer::Nodes DropTablePrizeDrawer::ValidNodes(const DropTable& table) const
{
    const auto hangars = sources.availableHangars();
    const auto owned = sources.availableWorkers();
    const auto unlockAt = [](const DropTableNode& node) {
        const SuperWorkerBalance* leader = Leaders().GetBalance(node.resultItem, 0);
        return leader ? leader->unlockAt : HangarId::Invalid;
    };

    Nodes nodes;
    for (const DropTableNode& node : table.nodes) {
        if (std::ranges::count(hangars, unlockAt(node)) > 0) {
            nodes.push_back(&node);
        }
    }
    for (const DropTableNode& node : table.nodes) {
        if (std::ranges::count(owned, node.resultItem) > 0 && std::ranges::count(nodes, &node) == 0) {
            nodes.push_back(&node);
        }
    }
    if (nodes.empty() && !table.nodes.empty()) {
        // Somebody has to be in the box: take the leaders of the earliest hangar.
        const HangarId first = unlockAt(*std::ranges::min_element(table.nodes, {}, unlockAt));
        for (const DropTableNode& node : table.nodes) {
            if (unlockAt(node) == first) {
                nodes.push_back(&node);
            }
        }
    }
    return nodes;
}

DropTablePrizeDrawer::Nodes DropTablePrizeDrawer::PickVariety(Nodes nodes,
                                                              const PrizeDrawSettings& settings) const
{
    const int variety = std::max(1, random.Range(settings.minVariety, settings.maxVariety));
    Nodes picked;
    while (std::ssize(picked) < variety && !nodes.empty()) {
        const int index = random.Range(0, static_cast<int>(nodes.size()));
        picked.push_back(nodes[index]);
        nodes.erase(nodes.begin() + index);
    }
    return picked;
}

int ContainerRewardCountCalculator::GetCount(std::string_view tableId, int count)
{
    return GetCount(Context().availableHangars(), tableId, count);
}

int ContainerRewardCountCalculator::GetCount(const std::vector<HangarId>& availableHangars,
                                             std::string_view tableId, int count)
{
    if (tableId != DropTable::SuperWorkerTable) {
        return count;
    }
    int region = 0;
    for (const HangarId hangar : availableHangars) {
        if (const auto* balance = BalanceOf(hangar).GetHangarBalance(hangar)) {
            region = std::max(region, balance->regionId);
        }
    }
    const float ratio = RemoteSettings::DropTables::SuperWorker::GrowthRatioPerStep.Value();
    const int step = RemoteSettings::DropTables::SuperWorker::MaxAbsoluteGrowthPerStep.Value();
    constexpr float most = 10'000; // whatever the remote values say, a box can be opened
    for (; region > 0; --region) {
        const auto cards = static_cast<float>(count);
        const float grown =
            ratio * cards < step ? std::ceil((1 + ratio) * cards) : cards + static_cast<float>(step);
        count = static_cast<int>(std::min(grown, most));
    }
    return count;
}

} // namespace economy
