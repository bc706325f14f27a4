#include "screens/hud/launch_phase_change_feedback.h"

#include "boosts/idle_reward_manager.h"
#include "core/game_info.h"
#include "core/session.h"
#include "engine/scene/object.h"
#include "engine/ui/motion.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "foundation/text/localization.h"
#include "production/mission/mission_events.h"
#include "production/mission/objective_manager.h"
#include "ui/audio/sound_effects_manager.h"
#include "ui/hud/persistent_ui.h"
#include "ui/popups/quiet_moments.h"
#include "ui/worlds/worlds.h"

namespace ui {

REGISTER_COMPONENT(LaunchPhaseChangeFeedback);

void LaunchPhaseChangeFeedback::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Banner", banner);
    parts.Bind("Banner/Message", message);
}

void LaunchPhaseChangeFeedback::OnCreate()
{
    core::GameSession* session = core::GameSession::Current();
    if (!session) {
        return;
    }
    subscriptions += session->Get<boosts::IdleRewardManager>().OnIdleObjectiveAdvancement.Subscribe(
        [this](core::HangarId hangar) { ShowIdlePhaseChange(hangar); });
    subscriptions += session->Get<production::MissionEvents>().OnObjectiveCompleted.Subscribe(
        [this](core::ObjectiveStateEnum completed) {
            if (completed == core::ObjectiveStateEnum::RocketBuildObjectiveState) {
                Show();
            } else {
                wasTriggeredThisLaunch = false;
                Hide();
            }
        });
}

void LaunchPhaseChangeFeedback::ShowIdlePhaseChange(core::HangarId hangar)
{
    const core::HangarSession* onScreen = core::HangarSession::Current();
    if (onScreen && onScreen->Info().HangarId() == hangar && onScreen->Info().hasAdvancedObjectiveIdle) {
        Show();
    }
}

void LaunchPhaseChangeFeedback::Show()
{
    if (wasTriggeredThisLaunch) {
        return;
    }
    wasTriggeredThisLaunch = true;
    if (Worlds::IsVisible(Backdrop::Hangar)) {
        showing.Stop();
        showing = Start(ShowAWhile());
    }
}

void LaunchPhaseChangeFeedback::Hide()
{
    showing.Stop();
    banner->rect->SetAlpha(1);
    banner->SetActive(false);
}

engine::Routine LaunchPhaseChangeFeedback::ShowAWhile()
{
    // No question to the player is written over, neither one that is there nor one that comes meanwhile.
    const auto isRead = [] {
        return !QuietMoments::IsAsked() && !PersistentUI::Current()->BlackOverlay().IsActive();
    };
    if (!isRead()) {
        co_await engine::Until{isRead};
        if (!Worlds::IsVisible(Backdrop::Hangar)) {
            co_return; // the answer has led to the shop, or the game begins on the map
        }
    }
    // What was earned while the game was closed builds the rocket, but doesn't buy its payload.
    const bool isReady =
        core::Get<production::ObjectiveManager>().IsIn(core::ObjectiveStateEnum::RocketLaunchObjectiveState);
    message->SetText(
        foundation::Translate(isReady ? "Main/label_rocket_complete" : "Main/main_ui_buy_payload_info"));
    engine::ui::ApplyStyle(*banner, isReady ? "launchNews" : "payloadNews");
    banner->SetActive(true);
    PlaySound(Sound::BuildComplete);
    co_await engine::ui::Appear(banner->rect);
    const double end = engine::Now() + 3;
    co_await engine::Until{[end] {
        return engine::Now() >= end || QuietMoments::IsAsked() || !Worlds::IsVisible(Backdrop::Hangar);
    }};
    co_await engine::ui::ClosePopup(banner->rect);
    Hide();
}

} // namespace ui
