#include "progression/map/hangar_preview.h"

#include "boosts/idle_reward_manager.h"
#include "boosts/incidents/incident_manager.h"
#include "boosts/production_rate.h"
#include "core/session.h"

#include <algorithm>

namespace progression {

HangarPreview HangarPreview::Of(const core::GameInfo& hangar)
{
    const core::HangarSession* session = core::HangarSession::Current();
    const bool isHere = session && &session->Info() == &hangar;
    HangarPreview preview;
    const foundation::Number now = boosts::GetIncomePerSecond(hangar);
    preview.incomePerSecond = isHere ? now : boosts::GetUsualIncomePerSecond(hangar);
    if (!isHere) {
        preview.awayPerSecond = preview.incomePerSecond * boosts::IdleRewardManager::AwayShare();
    }
    preview.needsHelp =
        core::Get<boosts::IncidentManager>().Find(hangar.HangarId()) && now <= preview.awayPerSecond;

    if (hangar.CurrentObjective()->state != core::ObjectiveStateEnum::RocketBuildObjectiveState) {
        preview.built = 1;
        preview.isReadyToLaunch =
            hangar.CurrentObjective()->state == core::ObjectiveStateEnum::RocketLaunchObjectiveState;
        return preview;
    }
    core::RocketBuildObjective rocket = *hangar.CurrentRocketBuildObjective();
    if (!isHere) {
        rocket.current += core::Get<boosts::IdleRewardManager>().EarnedSinceVisit(hangar) *
                          boosts::IdleRewardManager::OfflineBoostMultiplier();
    }
    preview.built = std::clamp(rocket.CompletionRatio(), 0.0f, 1.0f);
    preview.isReadyToLaunch =
        preview.built >= 1 && rocket.state != core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState;
    return preview;
}

} // namespace progression
