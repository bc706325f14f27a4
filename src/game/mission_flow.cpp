#include "game/mission_flow.h"

#include "boosts/pickups/pickups.h"
#include "boosts/roulette/boost_roulette.h"
#include "core/save/game_session_model.h"
#include "core/session.h"
#include "economy/player/player.h"
#include "engine/render/environment.h"
#include "engine/scene/object.h"
#include "engine/ui/templates.h"
#include "game/new_game.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/hangar/hangar_manager.h"
#include "production/launch/launch_controller.h"
#include "production/mission/mission.h"
#include "production/mission/mission_end.h"
#include "production/mission/mission_events.h"
#include "production/view/hangar_scenery.h"
#include "production/view/upgrade_pivot.h"
#include "screens/boost_hub/income_boost_floor.h"
#include "screens/end_game/end_game_ui.h"
#include "screens/hangar/rocket_ui.h"
#include "screens/incident/incident_ui.h"
#include "screens/minigame/rocket_launch_minigame.h"
#include "screens/season/season_end_game_ui.h"
#include "screens/upgrade/upgrade_ui.h"
#include "ui/audio/audio_manager.h"
#include "ui/feedback/ui_fake_particles.h"
#include "ui/hud/persistent_ui.h"

namespace game {

using production::BaseWorkArea;
using production::Mission;

namespace {

// It flies from where the panel has promised it, else from the crew's button.
void PayMilestones(BaseWorkArea& area, int reward)
{
    const ui::UpgradeUI& panel = *ui::PersistentUI::Current()->Find<ui::UpgradeUI>();
    const economy::SourcePosition place = panel.IsOpenFor(area)
                                              ? ui::PositionOf(panel.MilestoneReward())
                                              : production::UpgradePivot(area).WorldPosition();
    economy::Player& player = economy::Player::Current();
    player.piggyBank.Earn(reward, place);
    player.hardCurrencyWallet.Earn(reward, economy::CurrencyEarnSource::WorkerUpgrade, place);
    ui::PlaySound(ui::Sound::GainHardCurrency);
}

} // namespace

MissionFlow::MissionFlow(production::MissionEvents& events)
{
    subscriptions += events.OnMissionStart.Subscribe(FurnishMission);
    subscriptions +=
        events.OnWorkAreaUnlocked.Subscribe([](BaseWorkArea&) { ui::PlaySound(ui::Sound::AssemblyPayload); });
    subscriptions += events.OnPayloadBought.Subscribe([] { ui::PlaySound(ui::Sound::AssemblyPayload); });
    subscriptions += events.OnPickup.Subscribe([](const production::PickupNews& pickup) {
        ui::PlaySound(pickup.isCash ? ui::Sound::ResourceCollectHardCurrency : ui::Sound::ResourceCollect);
    });
    subscriptions += events.OnMilestonesPassed.Subscribe(PayMilestones);
    subscriptions += events.OnStartRocketLaunch.Subscribe([this] { LaunchRocket(); });
}

void MissionFlow::FurnishMission()
{
    Mission& mission = core::Get<Mission>();
    const core::HangarId hangar = mission.info->HangarId();
    if (core::GameSession::Current()->Model().totalRocketsLaunched == 0 &&
        hangar == core::HangarId::FirstHangar) {
        mission.Owner().Add<FirstCrews>().Setup(mission);
    }
    ui::IncomeBoostFloor::Make(mission.scenery->Top(), mission);
    engine::ui::Templates::Make("ui/rocket_ui", &mission.Owner()).Get<ui::RocketUI>()->Setup(mission);
    mission.Owner().Add<ui::IncidentUI>().Setup(mission);
    mission.Owner().Add<boosts::Pickups>().Setup(mission);
}

void MissionFlow::LaunchRocket()
{
    Mission& mission = core::Get<Mission>();
    production::LaunchController& launch = core::Get<production::LaunchController>();
    minigame =
        engine::ui::Templates::Make("ui/minigame/rocket_launch", &core::HangarSession::Current()->Context())
            .Get<ui::RocketLaunchMinigame>();
    minigame->OnMinigameEnd.Always([] { ShowEndOfMission(true); });
    minigame->StartGame(launch);
    launch.EnableFollow(*mission.rocket, *mission.transport, *mission.Owner().Get<engine::Environment>());
    ui::PlaySound(ui::Sound::LaunchRadio);
    if (ui::AudioManager* audio = core::Find<ui::AudioManager>()) {
        audio->Effects().PrepareToLaunch();
    }
}

void MissionFlow::ShowEndOfMission(bool endsMission)
{
    const core::GameInfo& hangar = core::HangarSession::Current()->Info();
    const auto endMission = [manager = engine::Ref(core::Find<production::HangarManager>())] {
        if (manager) {
            manager->EndMission();
        }
    };
    if (!endsMission) {
        ui::EndGameUI::Get().Setup(production::LatestPay(hangar),
                                   [] { core::Get<boosts::BoostRoulette>().PayOwed(); });
    } else if (hangar.HangarId().IsSeasonal()) {
        ui::SeasonEndGameUI::Show(hangar.HangarId(), endMission);
    } else {
        ui::EndGameUI::Get().Setup(production::LatestPay(hangar), endMission);
    }
}

} // namespace game
