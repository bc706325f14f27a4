#include "boosts/production_rate.h"

#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "economy/remote_settings.h"
#include "foundation/number/mathn.h"
#include "production/modifiers/hangar_modifiers_manager.h"

namespace boosts {

using core::Workstation;
using foundation::Number;

Number GetProductionPerSecond(const core::GameInfo& hangar)
{
    const economy::BalanceDatabase& balance = economy::BalanceOf(hangar.HangarId());
    if (!balance.GetHangarBalance(hangar.HangarId())) {
        return Number::Zero;
    }
    const economy::HangarModifiers& local = hangar.modifiersManager->Modifiers();
    const economy::HangarModifiers& global = core::Get<production::HangarModifiersManager>().Modifiers();
    const auto rateOf = [&](core::Workstation workstation, const core::Floor& floor, int number) {
        if (floor.locked) {
            return Number::Zero;
        }
        const economy::WorkAreaBalance& row =
            balance.GetWorkAreaBalance(hangar.HangarId(), workstation, number, floor.level);
        return row.GetTechPerSecond(row.workerCount, local, global);
    };

    Number floors;
    for (const auto& floor : hangar.Floors()) {
        floors += rateOf(core::Workstation::Platform, *floor, floor->floorNumber);
    }
    return foundation::Mathn::Min(
        floors, foundation::Mathn::Min(rateOf(core::Workstation::Elevator, *hangar.Elevator(), 0),
                                       rateOf(core::Workstation::Deliverer, *hangar.Deliverer(), 0)));
}

Number GetIdleRewardPerSecond(const core::GameInfo& hangar)
{
    return GetProductionPerSecond(hangar) * economy::RemoteSettings::IdleReward::IdleRewardRatio.Value();
}

} // namespace boosts
