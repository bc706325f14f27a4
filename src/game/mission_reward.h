#pragma once

namespace core {
class GameInfo;
}

namespace game {

/// What a launched rocket brings: the launch's chest, unopened, and the resources of the place.
void GiveMissionReward(const core::GameInfo& hangar);

} // namespace game
