#include "progression/map/hangar_preview.h"

#include "boosts/idle_reward_manager.h"
#include "boosts/incidents/incident_manager.h"
#include "boosts/income_boost_manager.h"
#include "boosts/production_rate.h"
#include "core/session.h"

#include <algorithm>

namespace progression {

HangarPreview HangarPreview::Of(const core::GameInfo& hangar)
{
    const core::HangarSession* session = core::HangarSession::Current();
    const bool isHere = session && &session->Info() == &hangar;
    HangarPreview preview;
    preview.incomePerSecond = boosts::GetIncomePerSecond(hangar);
    const double whileAway = isHere ? 0 : boosts::IdleRewardManager::OfflineBoostMultiplier();
    preview.awayPerSecond = boosts::GetIdleRewardPerSecond(hangar) *
                            (core::Get<boosts::IncomeBoostManager>().TotalMultiplier() * whileAway);
    preview.needsHelp = core::Get<boosts::IncidentManager>().Find(hangar.HangarId()) &&
                        preview.incomePerSecond <= preview.awayPerSecond;

    if (hangar.CurrentObjective()->state != core::ObjectiveStateEnum::RocketBuildObjectiveState) {
        preview.built = 1;
        preview.isReadyToLaunch =
            hangar.CurrentObjective()->state == core::ObjectiveStateEnum::RocketLaunchObjectiveState;
        return preview;
    }
    core::RocketBuildObjective rocket = *hangar.CurrentRocketBuildObjective();
    if (!isHere) {
        rocket.current += core::Get<boosts::IdleRewardManager>().EarnedSinceVisit(hangar) * whileAway;
    }
    preview.built = std::clamp(rocket.CompletionRatio(), 0.0f, 1.0f);
    preview.isReadyToLaunch =
        preview.built >= 1 && rocket.state != core::RocketBuildObjectiveStateEnum::PayloadBuildObjectiveState;
    return preview;
}

} // namespace progression
