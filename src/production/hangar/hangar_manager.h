#pragma once

#include "engine/scene/component.h"
#include "production/mission/hangar.h"

namespace production {

class Mission;
class MissionEvents;

/// Runs the missions of one visit to a hangar: has each one built, follows it to its end, and begins the
/// next. Its news is raised on the session's MissionEvents.
class HangarManager : public engine::Component {
public:
    void StartMission(core::GameInfo& hangar);
    /// When the player leaves the end of the mission.
    void EndMission();
    /// When the player leaves the hangar.
    void Dispose();

    core::GameInfo& GameInfo() const { return *info; }
    /// There while a mission is.
    production::Mission& Mission() const { return *mission; }

protected:
    /// What follows a mission that the player has left: the next one here. A season flies on to its next
    /// hangar.
    virtual void GoOn() { StartMission(*info); }

private:
    void CreateMission();
    void FollowObjectives();
    void CountEarnings();
    void SetUpCamera();
    engine::Routine ChooseView();
    void LaunchRocket();
    void ClearMission();

    Hangar* info = nullptr;
    engine::Ref<production::Mission> mission;
    MissionEvents* events = nullptr;
};

} // namespace production
