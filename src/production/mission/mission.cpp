#include "production/mission/mission.h"

#include "economy/balance/balance_database.h"

namespace production {

const economy::GameBalance& Mission::Terms() const
{
    return balance->GetGameBalance(info->HangarId(), info->RealLevel());
}

bool Mission::IsProducing() const
{
    return !objectives ||
           (objectives->IsActive() && !objectives->IsIn(core::ObjectiveStateEnum::MissionEndObjectiveState));
}

} // namespace production
