#include "game/loading_scene.h"

#include "economy/balance/balance_database_provider.h"
#include "engine/scene/scene_load.h"
#include "engine/scene/world.h"
#include "game/application_session.h"

namespace game {

namespace {
// The first time each logo can be read.
constexpr double minimumTime = 2;
} // namespace

bool LoadingScene::loadedOnce = false;

void LoadingScene::DefineScenes()
{
    engine::SceneLoad::Define("Loading", {{}, [](engine::Object& scene) { scene.Add<LoadingScene>(); }});
    engine::SceneLoad::Define("Main", {{
                                           [] { economy::BalanceDatabaseProvider::DefaultInstance(); },
                                           [] { economy::BalanceDatabaseProvider::TutorialInstance(); },
                                       },
                                       nullptr});
}

void LoadingScene::OnStart()
{
    Start(Load());
}

engine::Routine LoadingScene::Load()
{
    auto& application = static_cast<ApplicationSession&>(*core::ApplicationSession::Current());
    application.Initialize();

    const engine::Clock& clock = engine::World::Current().Time();
    const double begin = clock.Time();
    const auto main = engine::SceneLoad::Start("Main", engine::SceneMode::Additive, false);
    while (!main->IsDone()) {
        const double passed = clock.Time() - begin;
        main->allowActivation = (loadedOnce || passed > minimumTime) && main->Progress() >= 0.9f;
        co_await engine::NextFrame;
    }
    engine::World::Current().SetActiveScene(*main->Scene());
    application.InitializeGame();
    loadedOnce = true;
    Owner().Destroy();
}

} // namespace game
