#include "game/hangar_manager.h"

#include "boosts/income_boost_manager.h"
#include "core/save/game_session_model.h"
#include "core/save/persistence.h"
#include "core/session.h"
#include "economy/player/player.h"
#include "engine/render/environment.h"
#include "engine/scene/world.h"
#include "engine/ui/templates.h"
#include "game/mission_builder.h"
#include "game/mission_reward.h"
#include "game/new_game.h"
#include "production/analytics.h"
#include "production/areas/work_areas.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/camera/launch_controller.h"
#include "production/hangar_context.h"
#include "production/leaders/collection_center.h"
#include "production/leaders/leader_actor.h"
#include "production/leaders/super_worker.h"
#include "production/rocket/payload.h"
#include "production/view/hangar_scenery.h"
#include "production/view/place.h"
#include "production/workers/worker.h"
#include "screens/end_game/end_game_ui.h"
#include "screens/hangar/rocket_ui.h"
#include "screens/minigame/rocket_launch_minigame.h"
#include "services/play_statistics.h"
#include "ui/audio/audio_manager.h"

#include <algorithm>

namespace game {

using economy::CurrencyEarnSource;
using foundation::Number;
using production::BaseWorkArea;

void HangarManager::StartMission(core::GameInfo& hangar)
{
    info = &hangar;
    if (!hangar.HasVisitedHangar()) {
        production::Analytics::LevelState(ObjectiveState::RocketBuildObjectiveState,
                                          SubObjectiveState::PayloadBuildObjectiveState, hangar.RealLevel());
    }
    const bool isNext = hangar.HasVisitedHangar() && hangar.HasBoughtPayload() &&
                        hangar.CurrentObjective()->state == ObjectiveState::MissionEndObjectiveState;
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
    BeginObjectives();
    engine::Object& site = engine::Object::Create("SpaceCenter", &Owner(), false);
    FillContext(site.Add<production::HangarContext>());
    builder = site.Add<MissionBuilder>();
    FollowBuilder();
    site.SetActive(true);
    builder->BuildMission(*objectives);
    newGamePrices = PriceFirstCrews(builder->Context(), core::GameSession::Current()->Model());
    CountEarnings();
    SetUpCamera();
    engine::ui::Templates::Make("ui/rocket_ui", &site).Get<ui::RocketUI>()->Setup(builder->Context());
    builder->LeaderActor().OnClick.Always([] { core::Get<production::CollectionCenter>().Open(); });
    objectives->StartProgress();
    info->SuperWorker().BoostManager().OnStartInSpaceCenter();
    OnMissionStart();
}

void HangarManager::BeginObjectives()
{
    objectives = std::make_unique<production::ObjectiveManager>(*info);
    core::HangarSession::Current()->Put(objectives.get());
    objectives->OnObjectiveStart.Always([this](ObjectiveState state) { OnObjectiveStart(state); });
    objectives->OnSubObjectiveStart.Always([this](SubObjectiveState state) { OnSubObjectiveStart(state); });
    objectives->OnSubObjectiveCompleted.Always(
        [this](SubObjectiveState state) { OnSubObjectiveCompleted(state); });
    objectives->OnObjectiveCompleted.Always([this](ObjectiveState state) {
        OnObjectiveCompleted(state);
        if (state == ObjectiveState::RocketLaunchObjectiveState) {
            LaunchRocket();
        }
    });
    objectives->OnLevelState.Always(production::Analytics::LevelState);
    objectives->Initialize();
}

void HangarManager::FillContext(production::HangarContext& context)
{
    core::GameSession& session = *core::GameSession::Current();
    context.info = info;
    context.globalModifiers = session.Find<production::HangarModifiersManager>();
    context.wallet = &session.Get<economy::Player>().GetHangarSoftCurrencyWallet(info->HangarId());
    context.hardCurrencyWallet = &session.Get<economy::Player>().hardCurrencyWallet;
    context.isFuelPhase = [this] { return IsFuelPhase(); };
    context.incomeMultiplier = [&session] {
        return session.Get<boosts::IncomeBoostManager>().TotalMultiplier();
    };
    context.isProducing = [this] {
        return objectives && objectives->IsActive() &&
               !objectives->IsIn(ObjectiveState::MissionEndObjectiveState);
    };
}

void HangarManager::FollowBuilder()
{
    core::GameSession& session = *core::GameSession::Current();
    builder->OnWorkAreaUnlocked.Always([this](BaseWorkArea& area) {
        ui::PlaySound(ui::Sound::AssemblyPayload);
        OnWorkAreaUnlocked(area);
    });
    builder->OnFloorUpgraded.Always([this, &session](BaseWorkArea& area, int levels) {
        if (!info->HangarId().IsSeasonal()) {
            session.Get<services::PlayStatistics>().UpgradeWorkArea(area.Workstation(), area.Level(), levels);
        }
        OnWorkAreaUpgraded(area, levels);
    });
    builder->OnMilestonesPassed.Always([&session](BaseWorkArea& area, int reward) {
        const economy::SourcePosition place = ui::RocketUI::MilestoneSource(area);
        session.Get<economy::Player>().piggyBank.Earn(reward, place);
        session.Get<economy::Player>().hardCurrencyWallet.Earn(reward, CurrencyEarnSource::WorkerUpgrade,
                                                               place);
        ui::PlaySound(ui::Sound::GainHardCurrency);
    });
    builder->OnWorkBenchDepleted.Always([this](core::Workstation station) { OnWorkBenchDepleted(station); });
    builder->OnPayloadBought.Always([this] {
        ui::PlaySound(ui::Sound::AssemblyPayload);
        OnPayloadBought();
    });
}

// Whatever the player earns helps to build the rocket; a season counts floors instead.
void HangarManager::CountEarnings()
{
    if (info->HangarId().IsSeasonal()) {
        return;
    }
    const auto count = [this](const Number& amount, CurrencyEarnSource source,
                              const economy::SourcePosition&) { objectives->UpdateProgress(amount, source); };
    subscriptions += builder->Context().wallet->OnEarn.Subscribe(count);
    subscriptions += builder->Context().wallet->OnEarnSilent.Subscribe(count);
}

void HangarManager::SetUpCamera()
{
    production::HangarCameraManager* camera = core::Find<production::HangarCameraManager>();
    production::Place::Of(info->HangarId()).ApplyTo(builder->Owner().Add<engine::Environment>());
    camera->ResetInitialPosition();
    const auto fit = [this, camera] {
        // What is for sale on top of the rocket can be reached before every floor is open.
        constexpr float BelowPayload = 4;
        const float payload =
            builder->Payload() ? builder->Payload()->Owner().Position().y - BelowPayload : 0;
        camera->SetTowerHeight(std::max(payload, builder->Scenery().MachineHeight()));
    };
    fit();
    for (const auto& engineers : EngineerWorkAreas()) {
        engineers->OnUnlock.Always(fit);
    }
    Start(ChooseView());
}

// Where there is something to buy, once everything stands in its place.
engine::Routine HangarManager::ChooseView()
{
    co_await engine::NextFrame;
    production::CameraDrag& drag = core::Get<production::HangarCameraManager>().Drag();
    const auto locked =
        std::ranges::find_if(EngineerWorkAreas(), [](const auto& area) { return area->IsLocked(); });
    if (locked != EngineerWorkAreas().end()) {
        drag.SetPosition(glm::vec2((*locked)->Owner().WorldPosition()));
    } else if (builder->Payload() && objectives->RocketBuild().IsComplete()) {
        drag.MoveToTop();
    } else {
        drag.MoveToBot();
    }
}

void HangarManager::LaunchRocket()
{
    info->hasAdvancedObjectiveIdle = false;
    for (BaseWorkArea* area : AllWorkAreas()) {
        for (const auto& worker : area->Workers()) {
            worker->Perform(production::Worker::Activity::Celebrate);
        }
    }
    production::LaunchController& launch = core::Get<production::HangarCameraManager>().Launch();
    minigame =
        engine::ui::Templates::Make("ui/minigame/rocket_launch", &core::HangarSession::Current()->Context())
            .Get<ui::RocketLaunchMinigame>();
    minigame->OnMinigameEnd.Always([this] {
        ui::EndGameUI::Get().Setup(minigame->StarCreditsEarned(), [self = engine::Ref(this)] {
            if (self) {
                self->EndMission();
            }
        });
    });
    minigame->StartGame(launch);
    launch.EnableFollow(builder->Rocket(), builder->Transport(),
                        *builder->Owner().Get<engine::Environment>());
    ui::PlaySound(ui::Sound::LaunchRadio);
    if (ui::AudioManager* audio = core::Find<ui::AudioManager>()) {
        audio->Effects().PrepareToLaunch();
    }
    // First the flag: whatever happens from here on, the player gets to see what he was given.
    core::GameSession::Current()->Model().endGameModel.collectedRewards = info->HangarId().IsSeasonal();
    GiveMissionReward(*info);
    OnStartRocketLaunch();
}

void HangarManager::EndMission()
{
    objectives->CompleteMission();
    ClearMission();
    StartMission(*info);
}

void HangarManager::ClearMission()
{
    subscriptions.Clear();
    newGamePrices.Clear();
    if (builder) {
        // Switched off at once, so that nobody works on beside the next mission's crew.
        builder->Owner().SetActive(false);
        builder->Owner().Destroy();
    }
    builder = nullptr;
}

void HangarManager::Dispose()
{
    ClearMission();
    if (minigame) {
        minigame->Owner().Destroy();
    }
    core::HangarSession::Current()->TakeAway<production::ObjectiveManager>();
    objectives.reset();
    Owner().Destroy();
}

production::DelivererWorkArea& HangarManager::DelivererWorkArea() const
{
    return *builder->Context().deliverer;
}

production::ElevatorWorkArea& HangarManager::ElevatorWorkArea() const
{
    return *builder->Context().elevator;
}

const std::vector<engine::Ref<production::EngineerWorkArea>>& HangarManager::EngineerWorkAreas() const
{
    return builder->Context().engineers;
}

std::vector<BaseWorkArea*> HangarManager::AllWorkAreas() const
{
    return builder->Context().WorkAreas();
}

} // namespace game
