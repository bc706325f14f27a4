#include "game/loading_scene.h"

#include "core/save/persistence.h"
#include "economy/balance/balance_of.h"
#include "engine/app/application.h"
#include "engine/audio/sound_device.h"
#include "engine/data/preferences.h"
#include "engine/scene/scene_load.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/templates.h"
#include "engine/ui/text.h"
#include "foundation/settings/game_settings_model.h"
#include "foundation/version/application_version.h"
#include "game/application_session.h"
#include "services/analytics/events.h"

#include <algorithm>
#include <chrono>
#include <optional>
#include <string>

namespace game {

namespace {
// The first time, each logo stays long enough to be seen.
constexpr double CompanyLogoTime = 1;
constexpr double GameLogoTime = 1;

/// Of the logos' time, in seconds. A page shows them itself, from a moment in Unix time on until the game is
/// built.
std::optional<double> TimeSeenBefore()
{
    const auto& options = engine::Application::Current().GetOptions().own;
    const auto since = options.find("logos-since");
    if (since == options.end()) {
        return std::nullopt;
    }
    const std::chrono::duration<double> now = std::chrono::system_clock::now().time_since_epoch();
    return std::max(now.count() - std::stod(since->second), 0.0);
}

std::string VersionLabel()
{
    const bool isStaging = engine::PlayerPreferences().GetInt(LoadingScene::StagingKey) != 0;
    return foundation::ApplicationVersion().ToString() + (isStaging ? "_staging" : "");
}

void PlayLogoSound(const char* clip)
{
    if (core::Persistence::LoadSettings().isSoundActive) {
        engine::SoundDevice::Get().Play(clip, 1);
    }
}
} // namespace

bool LoadingScene::loadedOnce = false;

void LoadingScene::DefineScenes()
{
    engine::SceneLoad::Define("Loading", {{}, [](engine::Object& scene) {
                                              engine::ui::Templates::Make("ui/loading", &scene);
                                              scene.Add<LoadingScene>();
                                          }});
    engine::SceneLoad::Define(
        "Main", {{
                     [] { economy::BalanceOf(core::HangarId::FirstHangar, economy::TutorialRockets); },
                     [] { economy::BalanceOf(core::HangarId::FirstHangar, 0); },
                 },
                 nullptr});
}

void LoadingScene::OnStart()
{
    Start(Load());
}

/// Until the player has chosen, nothing is written.
engine::Routine LoadingScene::AskAfterFailure()
{
    Owner().Child("GameLogo")->SetActive(false);
    engine::Object& question = engine::ui::Templates::Make("ui/start_failed", &Owner());
    bool answered = false;
    const engine::ui::Parts parts(question, "LoadingScene");
    parts.Get<engine::ui::Button>("TryAgain").OnClick.Always([&] { answered = true; });
    parts.Get<engine::ui::Button>("NewGame").OnClick.Always(
        [&] { answered = core::Persistence::BeginAnew(); });
    co_await engine::Until{[&] { return answered; }};
    question.Destroy();
}

engine::Routine LoadingScene::Load()
{
    auto& application = static_cast<ApplicationSession&>(*core::ApplicationSession::Current());
    application.Initialize();
    Owner().Child("Version")->Get<engine::ui::Text>()->SetText(VersionLabel());

    const engine::Clock& clock = engine::World::Current().Time();
    const double begin = clock.RealTime();
    constexpr double logoTime = CompanyLogoTime + GameLogoTime;
    const std::optional<double> seenBefore = TimeSeenBefore();
    const bool isCovered = !loadedOnce && seenBefore;
    // The page's logos stay while the game is built, those here go on in a world that would stand still.
    const std::chrono::duration<double> left(isCovered ? std::max(logoTime - *seenBefore, 0.0) : 0);
    const auto seenAt = std::chrono::steady_clock::now() + left;
    engine::Application::Current().Cover(isCovered);
    const auto main = engine::SceneLoad::Start("Main", engine::SceneMode::Additive);
    const double wait = loadedOnce || isCovered ? 0 : logoTime;
    if (wait > 0) {
        PlayLogoSound("company_logo");
        co_await engine::Seconds{CompanyLogoTime};
    }
    Owner().Child("CompanyLogo")->SetActive(false);
    Owner().Child("GameLogo")->SetActive(true);
    PlayLogoSound("game_logo");
    if (wait > 0) {
        co_await engine::Seconds{GameLogoTime};
    }
    co_await engine::Until{[&] { return main->IsDone(); }};
    engine::World::Current().SetActiveScene(*main->Scene());
    application.BuildGame([seenAt] { return std::chrono::steady_clock::now() >= seenAt; });
    co_await engine::NextFrame; // the world stands still until that is done
    engine::Application::Current().Cover(false);
    while (!application.HasGame()) {
        co_await AskAfterFailure();
        application.BuildGame();
        co_await engine::NextFrame;
    }
    if (!loadedOnce) {
        services::Analytics::LoadTime(clock.RealTime() - begin - wait);
    }
    loadedOnce = true;
    Owner().SetActive(false); // at once: the picture that follows is the game's
    Owner().Destroy();
}

} // namespace game
