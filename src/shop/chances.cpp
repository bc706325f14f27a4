/*
 * Turns a mystery box's drop table into a sorted list of items whose shares add up to 1. Leaders
 * and batteries differ in how they are weighted and sorted, then share the same division by the
 * sum.
 */
#include "shop/chances.h"

#include "economy/balance/balance_of.h"
#include "economy/items/prize_drawer.h"

#include <algorithm>

namespace shop {

using economy::CatalogDatabase;

namespace {

float Strength(const Chance& battery)
{
    return CatalogDatabase::Instance().GetCatalogItem(battery.itemId).Get<economy::IncomeBoost>().multiplier;
}
float Duration(const Chance& battery)
{
    const auto& boost =
        CatalogDatabase::Instance().GetCatalogItem(battery.itemId).Get<economy::IncomeBoost>();
    // Permanent batteries come before those that run out.
    return boost.IsPermanent() ? std::numeric_limits<float>::max() : boost.duration;
}

core::HangarId Home(const Chance& leader)
{
    return economy::Leaders().GetBalance(leader.itemId, 0)->unlockAt;
}

} // namespace

std::vector<Chance> ChancesOf(std::string_view boxId)
{
    const auto& container = CatalogDatabase::Instance().GetCatalogItem(boxId).Container();
    if (!container || container->resultTableContents.empty()) {
        return {};
    }
    // Just the box's first table is shown.
    const economy::DropTable& table =
        CatalogDatabase::Instance().GetDropTable(container->resultTableContents.front());
    std::vector<Chance> chances;
    if (table.HoldsSuperWorkers()) {
        // The box picks its leader first, each as likely as the others.
        for (const economy::DropTableNode* node : economy::DropTablePrizeDrawer().ValidNodes(table)) {
            chances.push_back({node->resultItem, 1});
        }
        std::ranges::stable_sort(chances, {}, Home);
    } else {
        for (const economy::DropTableNode& node : table.nodes) {
            chances.push_back({node.resultItem, node.weight});
        }
        // The lesser key is sorted first, and the stable sort by strength keeps its order among
        // equals: x2 for 10 minutes, x3 for 5 and x2 for 60 become x3, x2 for 60, x2 for 10.
        std::ranges::stable_sort(chances, std::greater(), Duration);
        std::ranges::stable_sort(chances, std::greater(), Strength);
    }
    double sum = 0;
    for (const Chance& chance : chances) {
        sum += chance.share;
    }
    // Without any weight there is nothing to divide by.
    if (sum <= 0) {
        return {};
    }
    for (Chance& chance : chances) {
        // Weights of 6, 3 and 1 become 0.6, 0.3 and 0.1.
        chance.share /= sum;
    }
    return chances;
}

} // namespace shop
