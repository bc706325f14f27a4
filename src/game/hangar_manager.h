#pragma once

#include "core/game_info.h"
#include "core/workstation.h"
#include "engine/event/event.h"
#include "engine/scene/component.h"
#include "production/mission/objective_manager.h"

#include <memory>
#include <vector>

namespace production {
class BaseWorkArea;
class DelivererWorkArea;
class ElevatorWorkArea;
class EngineerWorkArea;
class HangarContext;
} // namespace production

namespace ui {
class RocketLaunchMinigame;
}

namespace game {

class MissionBuilder;

/// Runs the missions of the hangar on screen: has each one built, follows it to its end, and begins the next.
/// What the rest of the game wants to know of the hangar it hears here, whichever mission it is.
class HangarManager : public engine::Component {
public:
    using ObjectiveState = core::ObjectiveStateEnum;
    using SubObjectiveState = core::RocketBuildObjectiveStateEnum;

    engine::Event<> OnMissionStart;
    engine::Event<production::BaseWorkArea&> OnWorkAreaUnlocked;
    engine::Event<production::BaseWorkArea&, int> OnWorkAreaUpgraded; // levels bought
    engine::Event<core::Workstation> OnWorkBenchDepleted;
    engine::Event<> OnPayloadBought;
    engine::Event<ObjectiveState> OnObjectiveStart;
    engine::Event<ObjectiveState> OnObjectiveCompleted;
    engine::Event<SubObjectiveState> OnSubObjectiveStart;
    engine::Event<SubObjectiveState> OnSubObjectiveCompleted;
    engine::Event<> OnStartRocketLaunch;

    void StartMission(core::GameInfo& hangar);
    /// When the player leaves the end of the mission: the next one begins.
    void EndMission();
    /// When the player leaves the hangar.
    void Dispose();

    core::GameInfo& GameInfo() const { return *info; }
    // These are there while a mission is.
    production::ObjectiveManager& Objectives() const { return *objectives; }
    MissionBuilder& Builder() const { return *builder; }
    production::DelivererWorkArea& DelivererWorkArea() const;
    production::ElevatorWorkArea& ElevatorWorkArea() const;
    const std::vector<engine::Ref<production::EngineerWorkArea>>& EngineerWorkAreas() const;
    /// The deliverer, the elevator, then the floors from below.
    std::vector<production::BaseWorkArea*> AllWorkAreas() const;

    /// While a rocket is on its way; else none.
    ui::RocketLaunchMinigame* Minigame() const { return minigame.Get(); }

    bool IsFuelPhase() const { return !objectives || objectives->IsFuelPhase(); }

private:
    void NextMission();
    void CreateMission();
    void BeginObjectives();
    void FillContext(production::HangarContext& context);
    void FollowBuilder();
    void CountEarnings();
    void SetUpCamera();
    engine::Routine ChooseView();
    void ClearMission();
    void LaunchRocket();

    core::GameInfo* info = nullptr;
    engine::Subscriptions newGamePrices;
    engine::Ref<MissionBuilder> builder;
    std::unique_ptr<production::ObjectiveManager> objectives;
    engine::Ref<ui::RocketLaunchMinigame> minigame;
};

} // namespace game
