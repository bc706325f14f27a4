#include "game/mission_reward.h"

#include "core/game_info.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/player/player.h"
#include "progression/artifacts/artifact_objective_manager.h"

namespace game {

void GiveMissionReward(const core::GameInfo& hangar)
{
    core::GameSession& session = *core::GameSession::Current();
    if (const std::string_view box =
            economy::Rewards::GetLaunchReward(session.Model().totalRocketsLaunched + 1, false);
        !box.empty()) {
        session.Get<economy::Player>().inventory.Add(box);
    }
    session.Get<progression::ArtifactObjectiveManager>().AwardLaunchResources(hangar.HangarId(),
                                                                              hangar.RealLevel());
    session.Save();
}

} // namespace game
