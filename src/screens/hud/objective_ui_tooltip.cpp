#include "screens/hud/objective_ui_tooltip.h"

#include "core/game_info.h"
#include "core/session.h"
#include "engine/ui/registry.h"

namespace ui {

REGISTER_COMPONENT(ObjectiveUITooltip);

bool ObjectiveUITooltip::CanShow() const
{
    const core::HangarSession* hangar = core::HangarSession::Current();
    return hangar && !hangar->Info().HangarId().IsSeasonal() &&
           hangar->Info().CurrentObjective()->state != core::ObjectiveStateEnum::RocketLaunchObjectiveState;
}

} // namespace ui
