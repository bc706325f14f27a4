#include "screens/minigame/rocket_launch_minigame.h"

#include "boosts/analytics.h"
#include "core/session.h"
#include "economy/balance/balance_of.h"
#include "economy/openings.h"
#include "economy/remote_settings.h"
#include "engine/scene/world.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"
#include "foundation/random/random_provider.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/settings/tuning.h"
#include "foundation/text/localization.h"
#include "production/camera/hangar_camera_manager.h"
#include "production/launch/launch_controller.h"
#include "screens/minigame/minigame_collectible.h"
#include "services/play_statistics.h"
#include "ui/audio/audio_manager.h"

namespace ui {

namespace Remote = economy::RemoteSettings::Minigame;
using foundation::RandomProvider;

REGISTER_COMPONENT(RocketLaunchMinigame);

namespace {

constexpr float MusicFade = 0.005f;

int CountCollectibles()
{
    return economy::MainTutorialInProgress()
               ? Remote::TutorialButtons.Value()
               : RandomProvider::Instance().Range(Remote::MinimumButtons.Value(),
                                                  Remote::MaximumButtons.Value() + 1);
}

} // namespace

engine::Event<bool>& RocketLaunchMinigame::OnCollectibleExpired()
{
    static engine::Event<bool> event;
    return event;
}

void RocketLaunchMinigame::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Areas", areas);
    parts.Bind("Companion", companion);
    parts.Bind("NegativeFeedback", negativeFeedback);
    parts.Bind("Skip", skipButton);
    parts.Bind("SkipText", skipText);
}

void RocketLaunchMinigame::OnCreate()
{
    skipButton->OnClick.Always([this] { Skip(); });
}

void RocketLaunchMinigame::OnDestroy()
{
    SetTimeScale(1);
}

void RocketLaunchMinigame::StartGame(production::LaunchController& launch)
{
    collectiblesToBeSpawned = CountCollectibles();
    launchController = launch;
    subscriptions += launch.OnPlatformReached.Subscribe([this] { Speak(LaunchPhase::Preparation); });
    subscriptions += launch.OnReadyToLaunch.Subscribe([this] { Start(LaunchRocket()); });
    foundation::DelayCall(*this, 1, [this] { Speak(LaunchPhase::PreLaunch); });
    skipText->SetText(foundation::Translate("Main/end_mission_next_minigame"));
    SetCanSkip(true);
}

engine::Routine RocketLaunchMinigame::LaunchRocket()
{
    SetCanSkip(false);
    co_await engine::Seconds{startMinigameDelay};
    SetTimeScale(1);
    skipText->SetText(foundation::Translate("Main/end_mission_skip"));
    SetCanSkip(true);
    ready = true;
    Spawn();
}

engine::Routine RocketLaunchMinigame::SpawnLater()
{
    co_await engine::Seconds{1 + RandomProvider::Instance().Range(shortestPause, longestPause)};
    Spawn();
}

void RocketLaunchMinigame::Spawn()
{
    --collectiblesToBeSpawned;
    const auto& places = areas->Children();
    currentArea =
        static_cast<std::size_t>(RandomProvider::Instance().Range(0, static_cast<int>(places.size())));
    collectible = engine::ui::Templates::Make("ui/minigame/collectible", places[currentArea].get())
                      .Get<MinigameCollectible>();
    collectible->OnCollectibleExpired.Always([this](bool completed) { HandleCollectibleExpired(completed); });
    collectible->Setup(Remote::StarCreditsReward.Value());
    PlaySound(Sound::MinigameStartRadio);
    Speak(LaunchPhase::Minigame);
}

void RocketLaunchMinigame::HandleCollectibleExpired(bool completed)
{
    core::Get<services::PlayStatistics>().CompleteMinigameInteraction(completed);
    launchController->React(completed);
    if (!completed) {
        Start(ShowNegativeFeedback());
    }
    foundation::DelayCall(*this, 0.5, [this, completed] { Speak(LaunchPhase::Minigame, completed); });
    if (ending) {
        // Tapped in the same moment as the skip button: it has paid, and that's all.
    } else if (collectiblesToBeSpawned > 0) {
        spawning = Start(SpawnLater());
    } else {
        ending = Start(EndGame(false));
    }
    OnCollectibleExpired()(completed);
}

engine::Routine RocketLaunchMinigame::ShowNegativeFeedback()
{
    co_await engine::During{0.5, [this](float share) { negativeFeedback->SetAlpha(1 - share); }};
}

// From the area after the latest collectible's, so that it stays free.
void RocketLaunchMinigame::Speak(LaunchPhase phase, std::optional<bool> positive)
{
    if (companion) {
        const auto& places = areas->Children();
        const std::size_t next = ready ? (currentArea + 1) % places.size() : 0;
        companion->Show(phase, *places[next], positive);
    }
}

void RocketLaunchMinigame::Skip()
{
    if (core::Find<AudioManager>()) {
        core::Get<AudioManager>().Effects().StopAll();
    }
    if (!canSkip) {
        return;
    }
    SetCanSkip(false);
    if (!ready) {
        SetTimeScale(skipTimeScale);
        return;
    }
    boosts::Analytics::SkipMinigame();
    spawning.Stop();
    ending.Stop();
    ending = Start(EndGame(true));
}

engine::Routine RocketLaunchMinigame::EndGame(bool skipped)
{
    subscriptions.Clear();
    AudioManager* const audio = core::Find<AudioManager>();
    if (!skipped) {
        constexpr double fade = SoundEffectsManager::EnginesFadeSeconds;
        co_await engine::Seconds{endMinigameDelay - fade};
        if (audio) {
            audio->Effects().FadeEnginesOut();
        }
        co_await engine::Seconds{fade};
    }
    SetCanSkip(false);
    companion->Owner().Destroy();
    if (collectible) {
        collectible->Owner().Destroy();
    }
    launchController->EndMinigame(endUIDelay);
    if (audio) {
        audio->Music().FadeVolumeIn(MusicFade, true);
    }
    PlaySound(Sound::LaunchSuccess);
    co_await engine::Seconds{endUIDelay};
    OnMinigameEnd();
    Owner().Destroy();
}

void RocketLaunchMinigame::SetCanSkip(bool to)
{
    canSkip = to;
    skipButton->Owner().SetActive(canSkip && economy::IsOpen(economy::Opening::LaunchSkipping));
}

void RocketLaunchMinigame::SetTimeScale(float to)
{
    engine::World::Current().Time().SetScale(to);
}

} // namespace ui
