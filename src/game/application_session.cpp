#include "game/application_session.h"

#include "core/save/game_save_file.h"
#include "core/save/hangar_rules.h"
#include "core/save/migration.h"
#include "core/save/persistence.h"
#include "economy/balance/balance_of.h"
#include "engine/app/crash_reporter.h"
#include "engine/base/log.h"
#include "engine/data/assets.h"
#include "engine/scene/scene_load.h"
#include "engine/scene/world.h"
#include "foundation/content/asset_bundle_manager.h"
#include "foundation/thread/main_thread.h"
#include "game/game_session.h"
#include "game/loading_scene.h"
#include "game/migration/steps.h"
#include "game/online.h"
#include "game/save_warnings.h"
#include "services/analytics/events.h"

#include <exception>
#include <stdexcept>
#include <utility>

namespace game {

ApplicationSession::ApplicationSession(engine::Application& running)
    : application(running), applicationServices(*this, running, [this] { Reload(); })
{
    subscriptions += application.OnPause.Subscribe([this] {
        OnPause(true);
        if (Online* online = applicationServices.Server()) {
            online->Leave();
        }
    });
    subscriptions += application.OnWait.Subscribe([this] {
        if (Online* online = applicationServices.Server()) {
            online->GoOn();
        }
    });
    subscriptions += application.OnResume.Subscribe([this] {
        OnPause(false);
        if (Online* online = applicationServices.Server()) {
            online->CloudSave().LookAgain();
        }
    });
    subscriptions += application.OnQuit.Subscribe([this] { HandleQuit(); });
    application.Commands().Add("save", "", [this](const engine::Arguments&, engine::JsonWriter&) {
        if (!gameSession) {
            throw std::logic_error("the game is still loading");
        }
        gameSession->Save();
        if (const auto error = core::Persistence::WaitForDisk()) {
            throw std::runtime_error(*error);
        }
    });
}

ApplicationSession::~ApplicationSession()
{
    foundation::AssetBundleManager::Reset(); // what is still on its way ends with the application
}

void ApplicationSession::Start()
{
    LoadingScene::DefineScenes();
    engine::SceneLoad::Start("Loading", engine::SceneMode::Single);
}

void ApplicationSession::Initialize()
{
    if (initialized) {
        return;
    }
    initialized = true;
    core::GameSaveMigration::SetSteps(Migration::AllSteps());
    core::Rules().exists = [](core::HangarId hangar) {
        return economy::BalanceOf(core::HangarId::FirstHangar, economy::TutorialRockets)
                   .GetHangarBalance(hangar) != nullptr;
    };
    applicationServices.Start();
    services::Analytics::QuorSessionStart();
}

void ApplicationSession::BuildGame(std::function<bool()> mayEnter)
{
    if (gameSession) {
        engine::Log::Error("[ApplicationSession] Multiple GameSession initialization denied.");
        return;
    }
    core::Persistence::HoldWrites();
    application.DoInPieces([this] { return BuildNextPiece(); },
                           [this, mayEnter = std::move(mayEnter)] {
                               return gameSession &&
                                      ((gameSession->NeedsScene() && !engine::IsFirstSceneHere()) ||
                                       (gameSession->IsBuilt() && !mayEnter()));
                           });
}

bool ApplicationSession::BuildNextPiece()
{
    try {
        if (!gameSession) {
            core::Persistence::GetModel(); // its migrations mustn't meet a session that has no save yet
            gameSession = std::make_unique<GameSession>();
        }
        if (gameSession->BuildNext()) {
            return true;
        }
    } catch (const std::exception& error) {
        engine::Log::Error("[ApplicationSession] The game can't be built from its save: {}", error.what());
        EndGame();
        core::Persistence::Unload();
        return false;
    }
    engine::CrashReporter::SetMetadata("loaded_version", core::Persistence::LoadedVersion().ToString());
    core::Persistence::Flush();
    core::Persistence::AllowWrites(); // all at once
    TellOfKeptSave();
    return false;
}

void ApplicationSession::Reload()
{
    RequestReload(std::nullopt);
}

void ApplicationSession::ReloadWithNewSave(std::shared_ptr<core::GameSaveFile> save)
{
    RequestReload(std::move(save));
}

void ApplicationSession::RequestReload(Replacement replacement)
{
    engine::Log::Info("Reloading application");
    foundation::MainThread::Schedule([this, replacement = std::move(replacement)] {
        if (replacement) {
            nextSave = replacement;
        }
        if (!reloading) {
            reloading = true;
            engine::World::Current().Routines().Start(nullptr, RunReload());
        }
    });
}

engine::Routine ApplicationSession::RunReload()
{
    engine::World& world = engine::World::Current();
    do { // whoever asked may be part of what is taken down; a start in progress ends first
        co_await engine::NextFrame;
    } while (world.Scene("Loading"));
    OnReload();
    if (gameSession && !nextSave) {
        gameSession->Save();
    }
    EndGame();
    world.SetActiveScene(world.AddScene("Reload"));
    if (engine::Object* main = world.Scene("Main")) {
        main->Destroy();
    }
    co_await engine::NextFrame;
    if (const Replacement save = std::exchange(nextSave, std::nullopt)) {
        if (*save) {
            core::Persistence::HoldWrites(); // the old save stays until a game has been built from the new
                                             // one
            core::Persistence::Overwrite(*save);
        } else {
            core::Persistence::Delete();
        }
    }
    engine::Log::Info("Application reloaded");
    reloading = false;
    engine::SceneLoad::Start("Loading", engine::SceneMode::Single);
}

void ApplicationSession::HandleQuit()
{
    engine::Log::Info("Application Quitting");
    if (gameSession && !gameSession->ActiveHangar()) {
        gameSession->Save(); // with a hangar on screen, the pause before has saved everything
    }
    core::Persistence::WaitForDisk();
    if (Online* online = applicationServices.Server()) {
        online->Finish();
    }
    EndGame();
}

void ApplicationSession::EndGame()
{
    if (!gameSession) {
        return;
    }
    try {
        gameSession->Terminate();
    } catch (const std::exception& error) {
        engine::Log::Error("[ApplicationSession] The game ended badly: {}", error.what());
    }
    gameSession.reset();
}

} // namespace game
