#include "production/launch/is_launching.h"

#include "core/by_type.h"
#include "core/session.h"
#include "production/launch/launch_controller.h"
#include "production/mission/mission_end.h"
#include "production/mission/objective_manager.h"

namespace production {

bool IsLaunching()
{
    const auto* launch = core::Find<LaunchController>();
    const auto* objectives = core::Find<ObjectiveManager>();
    return (core::GameSession::Current() && HasPayToTake()) || (launch && launch->IsUnderWay()) ||
           (objectives && objectives->IsIn(core::ObjectiveStateEnum::MissionEndObjectiveState));
}

} // namespace production
