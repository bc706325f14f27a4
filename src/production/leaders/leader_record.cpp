#include "production/leaders/leader_record.h"

#include "core/save/hangar_models.h"

#include <algorithm>
#include <stdexcept>

namespace production {

int SkillUpgradeInfoList::UpgradeCount(economy::WorkerBoostEffect id) const
{
    const auto found = std::ranges::find(allSkills, id, &SkillUpgradeInfo::id);
    return found == allSkills.end() ? 0 : found->upgradeCount;
}

void SkillUpgradeInfoList::Upgrade(economy::WorkerBoostEffect id, int amount)
{
    const auto found = std::ranges::find(allSkills, id, &SkillUpgradeInfo::id);
    if (found == allSkills.end()) {
        allSkills.push_back({id, amount});
    } else {
        found->upgradeCount += amount;
    }
}

std::string SuperWorkerItemReference::Id() const
{
    return item ? item->itemId : core::GameInfoModel::DefaultSuperWorkerId;
}

void SuperWorkerItemReference::SetCurrentCardAmount(int cards)
{
    if (cards < 0) {
        throw std::invalid_argument("Current card amount can't be lower than 0");
    }
    Item().remainingUses = static_cast<std::uint32_t>(cards);
}

void SuperWorkerItemReference::SetCurrentHangar(core::HangarId hangar)
{
    Set("CurrentHangar", hangar);
    item->inUse = hangar != core::HangarId::Invalid;
}

core::ItemInstance& SuperWorkerItemReference::Item()
{
    if (!item) {
        throw std::logic_error("Default super worker is read-only.");
    }
    return *item;
}

} // namespace production
