#pragma once

#include "core/save/objective.h"
#include "core/types/workstation.h"
#include "economy/sources.h"
#include "engine/base/event.h"
#include "foundation/number/number.h"

namespace production {

class BaseWorkArea;

/// Something that a worker had dropped, and what the player got for it.
struct PickupNews {
    bool isFuel = false;
    bool isCash = false;
    foundation::Number amount;
};

/// The news of every mission, whichever hangar is on screen. It lives as long as the session, so whoever
/// wants to hear of missions subscribes once. The mission itself is core::Get<production::Mission>().
class MissionEvents {
public:
    using ObjectiveState = core::ObjectiveStateEnum;
    using SubObjectiveState = core::RocketBuildObjectiveStateEnum;

    /// Everything stands in its place. A mission that goes on where it was left starts, too.
    engine::Event<> OnMissionStart;
    /// The player has left the end of the mission. The next one isn't there yet.
    engine::Event<> OnMissionEnd;

    engine::Event<BaseWorkArea&> OnWorkAreaUnlocked;
    engine::Event<BaseWorkArea&, int> OnWorkAreaUpgraded; // levels bought; 0 for each area while it is built
    engine::Event<BaseWorkArea&, int>
        OnMilestonesPassed; // with the hard currency that the player gets for it
    engine::Event<core::Workstation> OnWorkBenchDepleted;
    engine::Event<> OnPayloadBought;
    engine::Event<const PickupNews&> OnPickup;
    /// Whatever the hangar's wallet takes in, from crews and gifts alike.
    engine::Event<const foundation::Number&, economy::CurrencyEarnSource> OnEarnings;

    /// The first start is raised before the mission is built: its rocket must know the state.
    engine::Event<ObjectiveState> OnObjectiveStart;
    engine::Event<ObjectiveState> OnObjectiveCompleted;
    engine::Event<SubObjectiveState> OnSubObjectiveStart;
    engine::Event<SubObjectiveState> OnSubObjectiveCompleted;

    /// The rocket leaves the tower; what it brings is the player's already.
    engine::Event<> OnStartRocketLaunch;
};

} // namespace production
