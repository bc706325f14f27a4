#include "game/hangar_session.h"

#include "boosts/idle_reward_manager.h"
#include "core/save/hangar_models.h"
#include "engine/app/application.h"
#include "engine/scene/world.h"
#include "foundation/routine/coroutine_runner.h"
#include "game/mission_flow.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/hangar/hangar_manager.h"
#include "production/launch/launch_controller.h"
#include "production/mission/hangar.h"
#include "production/mission/mission_end.h"
#include "progression/seasons/season_hangar_manager.h"
#include "ui/audio/audio_manager.h"
#include "ui/hud/persistent_ui.h"

namespace game {

HangarSession::HangarSession(core::GameInfo& entered) : isLeft(engine::Application::Current().IsPaused())
{
    info = &entered;
    if (info->LastGameTimeDateUtc() == engine::DateTime::MinValue) {
        info->UpdateLastGameTime();
    }
}

void HangarSession::BuildGameScene(engine::Object& session)
{
    context = &engine::Object::Create("GameContext", &session);
    context->Add<foundation::CoroutineRunner>();
    auto& camera =
        engine::Object::Create("HangarCameraManager", context).Add<production::HangarCameraManager>();
    Put(&camera);
    auto& launch = camera.Owner().Add<production::LaunchController>();
    launch.Setup(camera);
    Put(&launch);
    launch.OnReadyToLaunch.Always([] {
        if (ui::AudioManager* audio = core::Find<ui::AudioManager>()) {
            audio->Effects().FireRocket();
        }
    });
    launch.OnStage.Always([](bool isOn) {
        if (ui::PersistentUI* hud = ui::PersistentUI::Current()) {
            hud->SetBodyElementsActive(!isOn);
        }
    });
    engine::Object& lead = engine::Object::Create("HangarManager", context);
    production::HangarManager& manager = info->HangarId().IsSeasonal()
                                             ? lead.Add<progression::SeasonHangarManager>()
                                             : lead.Add<production::HangarManager>();
    Put(&manager);
    manager.StartMission(*info);
    if (production::HasPayToTake()) {
        // The player has launched a rocket and left before he was shown what it brought.
        MissionFlow::ShowEndOfMission(false);
    }
    subscriptions +=
        core::ApplicationSession::Current()->OnPause.Subscribe([this](bool paused) { HandlePause(paused); });
    subscriptions +=
        production::Hangar::Of(*info).OnSuperWorkerChange.Subscribe([this] { OnSuperWorkerChanged(); });
    info->UpdateLastVisitedDate();
    core::GameSession::Current()->OnSpaceCenterInitialized();
    engine::World::Current().Time().SetScale(1);
    ApplyIdleReward();
}

void HangarSession::HandlePause(bool paused)
{
    if (paused) {
        core::GameSession::Current()->Save();
        isLeft = true;
    } else {
        isLeft = false;
        ApplyIdleReward();
    }
}

void HangarSession::Stamp()
{
    if (!isLeft) {
        info->UpdateLastGameTime();
    }
}

void HangarSession::ApplyIdleReward()
{
    core::Get<boosts::IdleRewardManager>().ShowIdleReward(info->HangarId());
}

void HangarSession::DestroySpaceCenterContext()
{
    subscriptions.Clear();
    if (auto* manager = Find<production::HangarManager>()) {
        manager->Dispose();
    }
    context->SetActive(false); // at once, since the next hangar is built in the same call
    context->Destroy();
}

} // namespace game
