#include "boosts/gifts/gift_settings.h"

#include "engine/base/log.h"
#include "foundation/data/enum.h"
#include "foundation/random/random_provider.h"

#include <algorithm>
#include <stdexcept>

namespace boosts {

void GiftTable::AfterRead()
{
    std::erase_if(prizes, [](const Row& row) {
        const bool isUsable = !foundation::EnumName(row.rewardType).empty() && row.dropChance >= 0 &&
                              row.rewardMin > 0 && row.rewardMin <= row.rewardMax;
        if (!isUsable) {
            engine::Log::Warning("A gift of {} to {} can't be given", row.rewardMin, row.rewardMax);
        }
        return !isUsable;
    });
    if (std::ranges::find(prizes, core::PrizeTier::Default, &Row::prizeTier) == prizes.end()) {
        throw std::runtime_error("there are no gifts for everybody");
    }
}

const GiftTable::Row& GiftTable::Draw(core::PrizeTier tier) const
{
    std::vector<Row const*> candidates;
    for (const Row& row : prizes) {
        if (row.prizeTier == tier) {
            candidates.push_back(&row);
        }
    }
    if (candidates.empty()) {
        engine::Log::Warning("There are no gifts of tier {}", static_cast<int>(tier));
        return Draw(core::PrizeTier::Default);
    }
    return *foundation::RandomUtils::WeightedRandom(candidates,
                                                    [](const Row* row) { return row->dropChance; });
}

const GiftTiers::Change* GiftTiers::Find(core::PrizeTier tier, core::RandomRewardAction action) const
{
    const auto entry = std::ranges::find(tierEntries, tier, &Entry::tier);
    if (entry == tierEntries.end()) {
        return nullptr;
    }
    const auto change = std::ranges::find(entry->tierChanges, action, &Change::action);
    return change == entry->tierChanges.end() ? nullptr : &*change;
}

} // namespace boosts
