#include "production/hangar/hangar_manager.h"

#include "core/save/game_session_model.h"
#include "core/save/hangar_models.h"
#include "core/save/persistence.h"
#include "core/session.h"
#include "core/tutorial_progress.h"
#include "economy/balance/balance_of.h"
#include "economy/player/player.h"
#include "engine/render/environment.h"
#include "engine/scene/object.h"
#include "production/analytics.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/crews/work_areas.h"
#include "production/crews/worker.h"
#include "production/hangar/build_mission.h"
#include "production/launch/launch_controller.h"
#include "production/leaders/leader.h"
#include "production/mission/mission.h"
#include "production/mission/mission_end.h"
#include "production/mission/mission_events.h"
#include "production/mission/place.h"
#include "production/rocket/payload.h"
#include "production/rocket/rocket.h"
#include "production/rocket/rocket_manager.h"
#include "production/view/hangar_scenery.h"
#include "production/view/upgrade_pivot.h"

#include <algorithm>

namespace production {

using economy::CurrencyEarnSource;
using foundation::Number;
using enum core::ObjectiveStateEnum;
using enum core::RocketBuildObjectiveStateEnum;

void HangarManager::StartMission(core::GameInfo& hangar)
{
    info = &Hangar::Of(hangar);
    events = &core::Get<MissionEvents>();
    if (!hangar.HasVisitedHangar()) {
        Analytics::LevelState(RocketBuildObjectiveState, PayloadBuildObjectiveState, hangar.RealLevel());
    }
    const bool isNext = hangar.HasVisitedHangar() && hangar.HasBoughtPayload() &&
                        hangar.CurrentObjective()->state == MissionEndObjectiveState;
    if (isNext) {
        core::GameSession::Current()->LaunchRockets(1);
        hangar.LevelUp();
    }
    CreateMission();
    if (isNext) {
        // Not before the new mission is in the record: else a crash would count the rocket again.
        core::Persistence::Flush();
    }
}

void HangarManager::CreateMission()
{
    ClearMission();
    economy::Player& player = core::Get<economy::Player>();
    engine::Object& site = engine::Object::Create("SpaceCenter", &Owner(), false);
    mission = site.Add<production::Mission>();
    mission->info = info;
    mission->globalModifiers = core::Find<HangarModifiersManager>();
    mission->wallet = &player.GetHangarSoftCurrencyWallet(info->HangarId());
    mission->hardCurrencyWallet = &player.hardCurrencyWallet;
    mission->balance = &economy::BalanceOf(info->HangarId());
    mission->events = events;
    FollowObjectives();
    core::HangarSession::Current()->Put(mission.Get());
    core::HangarSession::Current()->Put(&*mission->objectives);
    mission->objectives->Initialize();

    site.SetActive(true);
    BuildMission(*mission);
    CountEarnings();
    SetUpCamera();
    mission->objectives->StartProgress();
    info->SuperWorker().BoostManager().OnStartInSpaceCenter();
    events->OnMissionStart();
}

void HangarManager::FollowObjectives()
{
    ObjectiveManager& objectives = mission->objectives.emplace(*info);
    objectives.OnObjectiveStart.Always([this](auto state) { events->OnObjectiveStart(state); });
    objectives.OnSubObjectiveStart.Always([this](auto state) { events->OnSubObjectiveStart(state); });
    objectives.OnSubObjectiveCompleted.Always([this](auto state) { events->OnSubObjectiveCompleted(state); });
    objectives.OnObjectiveCompleted.Always([this](auto state) {
        events->OnObjectiveCompleted(state);
        if (state == RocketLaunchObjectiveState) {
            LaunchRocket();
        }
    });
    objectives.OnLevelState.Always(Analytics::LevelState);
}

void HangarManager::CountEarnings()
{
    const auto count = [this](const Number& amount, CurrencyEarnSource source,
                              const economy::SourcePosition&) {
        // Whatever the player earns helps to build the rocket; a season counts floors instead.
        if (!info->HangarId().IsSeasonal()) {
            mission->objectives->UpdateProgress(amount, source);
        }
        events->OnEarnings(amount, source);
    };
    subscriptions += mission->wallet->OnEarn.Subscribe(count);
    subscriptions += mission->wallet->OnEarnSilent.Subscribe(count);
}

void HangarManager::SetUpCamera()
{
    HangarCameraManager* camera = core::Find<HangarCameraManager>();
    Place::Of(info->HangarId()).ApplyTo(mission->Owner().Add<engine::Environment>());
    core::Get<LaunchController>().Reset();
    camera->ResetInitialPosition();
    const auto fit = [this, camera] {
        // What is for sale on top of the rocket can be reached before every floor is open.
        constexpr float belowPayload = 4;
        const float payload = mission->payload ? mission->payload->Owner().Position().y - belowPayload : 0;
        camera->SetTowerHeight(std::max(payload, mission->scenery->MachineHeight()));
    };
    fit();
    for (const auto& engineers : mission->engineers) {
        engineers->OnUnlock.Always(fit);
    }
    Start(ChooseView());
}

// On what the player buys next; once everything stands in its place.
engine::Routine HangarManager::ChooseView()
{
    co_await engine::NextFrame;
    if (core::Tutorial().InProgress(core::TutorialStepId::UseBattery)) {
        co_return; // the guide leads there
    }
    CameraDrag& camera = core::Get<HangarCameraManager>().Drag();
    const auto& floors = mission->engineers;
    const auto locked = std::ranges::find_if(floors, [](const auto& area) { return area->IsLocked(); });
    if (!core::Tutorial().IsStepComplete(core::TutorialStepId::UpgradePlatform)) {
        camera.MoveToMiddle();
    } else if (core::Tutorial().InProgress(core::TutorialStepId::NewLeaderUnlocked)) {
        camera.MoveToBot(); // there he waits
    } else if (locked != floors.end()) {
        camera.SetPosition(glm::vec2(UpgradePivot(**locked).WorldPosition()));
    } else if (mission->AwaitsPayload()) {
        camera.MoveToTop();
    } else {
        camera.MoveToBot();
    }
}

void HangarManager::LaunchRocket()
{
    info->hasAdvancedObjectiveIdle = false;
    for (BaseWorkArea* area : production::WorkAreasOf(*mission)) {
        for (const auto& worker : area->Workers()) {
            worker->Perform(Worker::Activity::Celebrate);
        }
    }
    info->SuperWorker().BoostManager().Rest(); // before the launch is saved
    PayForLaunch(*info);
    events->OnStartRocketLaunch();
}

void HangarManager::EndMission()
{
    mission->objectives->CompleteMission();
    events->OnMissionEnd();
    ClearMission();
    GoOn();
}

void HangarManager::ClearMission()
{
    subscriptions.Clear();
    if (mission) {
        // Switched off at once, so that nobody works on beside the next mission's crew.
        mission->Owner().SetActive(false);
        for (BaseWorkArea* area : WorkAreasOf(*mission)) {
            if (area) { // not where its hangar couldn't be built
                area->Dispose();
            }
        }
        mission->Owner().Destroy();
        core::HangarSession::Current()->TakeAway<production::Mission>();
        core::HangarSession::Current()->TakeAway<ObjectiveManager>();
    }
    mission = nullptr;
}

void HangarManager::Dispose()
{
    ClearMission();
    Owner().Destroy();
}

} // namespace production
