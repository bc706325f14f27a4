#pragma once

#include "engine/base/event.h"
#include "engine/base/ref.h"

namespace production {
class MissionEvents;
}

namespace ui {
class RocketLaunchMinigame;
}

namespace game {

/// Gives every mission what it needs of screens and sounds: the buttons over the hangar, the launch game, the
/// end screen. Made before whoever shows something of a mission, so that they find these in place.
class MissionFlow {
public:
    explicit MissionFlow(production::MissionEvents& events);

    /// Also for a launch whose pay was never taken.
    static void ShowEndOfMission(bool endsMission);

private:
    static void FurnishMission();
    void LaunchRocket();

    engine::Subscriptions subscriptions;
    engine::Ref<ui::RocketLaunchMinigame> minigame;
};

} // namespace game
