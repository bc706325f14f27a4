#include "boosts/pickups/pickup_rules.h"

#include "production/crews/base_work_area.h"
#include "production/mission/hangar_modifiers_manager.h"
#include "production/mission/mission.h"

#include <algorithm>

namespace boosts {

namespace Boosted = foundation::Settings::WorkerBoostSettings;

PickupRules PickupRules::Of(const production::BaseWorkArea& area)
{
    PickupRules rules;
    const float strength = area.WorkAreaBoost().Strength(economy::WorkerBoostEffect::SuperDrops);
    if (strength > 0 && area.Workstation() == core::Workstation::Platform) {
        rules.chance = Boosted::SuperDropProbability;
        rules.scale = Boosted::SuperDropScale;
        rules.prize *= strength;
    }
    const production::Mission& mission = area.Mission();
    for (const production::HangarModifiersManager* source :
         {mission.info->modifiersManager.get(), mission.globalModifiers}) {
        rules.chance += source->Modifiers().dropItemProbability;
        rules.prize *= source->Modifiers().dropItemValue;
    }
    return rules;
}

float PickupRules::ChanceOn(int trip, int crewSize) const
{
    const float lonely = trip == 1 ? firstTripChance : trip == 2 ? (chance + firstTripChance) / 2 : chance;
    return lonely / std::min(2.0f, 0.5f + 0.5f * static_cast<float>(std::max(1, crewSize)));
}

} // namespace boosts
