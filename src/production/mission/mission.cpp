#include "production/mission/mission.h"

#include "economy/balance/balance_database.h"
#include "production/areas/work_areas.h"

namespace production {

const economy::GameBalance& Mission::Terms() const
{
    return balance->GetGameBalance(info->HangarId(), info->RealLevel());
}

foundation::Number Mission::FirstCrewsCost() const
{
    foundation::Number cost;
    for (const BaseWorkArea* area :
         std::initializer_list<const BaseWorkArea*>{deliverer.Get(), elevator.Get(), engineers.front().Get()}) {
        cost += area->IsLocked() ? area->UnlockCost() : foundation::Number::Zero;
    }
    return cost;
}

bool Mission::IsProducing() const
{
    return !objectives ||
           (objectives->IsActive() && !objectives->IsIn(core::ObjectiveStateEnum::MissionEndObjectiveState));
}

} // namespace production
