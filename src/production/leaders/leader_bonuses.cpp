#include "production/leaders/leader_bonuses.h"

#include "engine/base/log.h"

namespace production {

void SuperWorkerHangarModifiers::Evaluate(const economy::SuperWorkerBalance& balance)
{
    economy::HangarModifiers modifiers;
    for (const auto& [id, bonus] : balance.passives) {
        switch (id) {
        case economy::PassiveAbilityId::Production:
            modifiers.overallProduction = 1 + bonus;
            break;
        case economy::PassiveAbilityId::UpgradeCost:
            modifiers.overallUpgradeCost = 1 - bonus;
            break;
        case economy::PassiveAbilityId::WorkCycle:
            modifiers.overallWorkSpeed = modifiers.overallMoveSpeed = 1 - bonus;
            break;
        default:
            engine::Log::Error("[Leaders] Unhandled passive ability {}", static_cast<int>(id));
        }
    }
    Change(modifiers);
}

} // namespace production
