#include "game/application_session.h"

#include "core/save/game_save_file.h"
#include "core/save/hangar_rules.h"
#include "core/save/migration.h"
#include "core/save/persistence.h"
#include "economy/balance/balance_of.h"
#include "engine/app/crash_reporter.h"
#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/preferences.h"
#include "engine/net/reachability.h"
#include "engine/scene/scene_load.h"
#include "foundation/content/asset_bundle_manager.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/settings/game_settings.h"
#include "foundation/text/localization.h"
#include "foundation/text/localized_text.h"
#include "foundation/text/string_extensions.h"
#include "foundation/thread/main_thread.h"
#include "foundation/version/application_version.h"
#include "foundation/version/version_info.h"
#include "game/friends.h"
#include "game/game_session.h"
#include "game/loading_scene.h"
#include "game/migration/steps.h"
#include "game/online.h"
#include "screens/settings/settings_ui.h"
#include "services/ads/ad_manager.h"
#include "services/ads/network_ad_provider.h"
#include "services/ads/sponsor_network.h"
#include "services/analytics/error_reports.h"
#include "services/analytics/events.h"
#include "services/consent/app_tracking_transparency_model.h"
#include "services/partners/measuring_partner.h"
#include "services/remote_config/remote_config_manager.h"
#include "services/remote_config/server_remote_config.h"
#include "services/user.h"
#include "shop/local_store.h"
#include "ui/ads/tracking_popup.h"
#include "ui/links/product_links.h"
#include "ui/popups/popup_manager.h"
#include "ui/popups/quiet_moments.h"

#include <exception>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace game {

namespace {

bool isWarning = false; // the player hasn't closed the last warning yet

// Called on the thread that writes.
void WarnOfFailedSave(bool diskIsFull)
{
    foundation::MainThread::Schedule([diskIsFull] {
        if (!core::GameSession::Current() || std::exchange(isWarning, true)) {
            return;
        }
        ui::QuietMoments::Await([diskIsFull] {
            const std::string text = diskIsFull ? "Main/disk_full_popup_" : "Main/save_failed_popup_";
            ui::PopupManager::DisplayDialog(foundation::Translate(text + "title"),
                                            foundation::Translate(text + "description"),
                                            ui::PopupManager::AboveEverything, [] { isWarning = false; });
        });
    });
}

/// What support wants to know of a run that has crashed.
void TellCrashReports()
{
    engine::CrashReporter::SetMetadata("game_version", foundation::ApplicationVersion().ToString());
    engine::CrashReporter::SetMetadata("build", foundation::VersionInfo::LoadVersionInfo().buildNumber);
    if (const std::string id = core::Persistence::GetLastKnownUserId(); !id.empty()) {
        engine::CrashReporter::SetMetadata("user_id", id);
    }
}

/// The bundles that ship with the game, as an address.
std::string LocalBundles()
{
    std::string address = "file://";
    for (const auto& part : std::filesystem::absolute(engine::AssetPath("bundles")).relative_path()) {
        address += '/' + foundation::EscapeURL(part.string());
    }
    return address;
}

} // namespace

ApplicationSession::ApplicationSession(engine::Application& running)
    : application(running), user(std::make_unique<services::User>())
{
    Put(user.get());
    subscriptions += application.OnPause.Subscribe([this] {
        OnPause(true);
        if (online) {
            online->Leave();
        }
    });
    subscriptions += application.OnWait.Subscribe([this] {
        if (online) {
            online->GoOn();
        }
    });
    subscriptions += application.OnResume.Subscribe([this] {
        OnPause(false);
        if (online) {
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
    // The player gets into the game whatever fails here.
    const std::pair<std::string_view, std::function<void()>> services[] = {
        {"main thread", [] { foundation::MainThread::Initialize(); }},
        {"crash reports", TellCrashReports},
        {"settings", [this] { MakeSettings(); }},
        {"connection verifier", [this] { MakeConnectionVerifier(); }},
        {"reports of errors", [this] { subscriptions += services::ReportErrors(); }},
        {"server", [this] { ConnectToServer(); }},
        {"friends", [this] { MeetFriends(); }},
        {"remote values", [this] { MakeRemoteConfig(); }},
        {"content bundles", [] { foundation::AssetBundleManager::Initialize(LocalBundles()); }},
        {"ads", [this] { MakeAds(); }},
        {"partners", [this] { MeetPartners(); }},
        {"store", [this] { MakeStore(); }},
        {"warning of failed saves", [] { core::Persistence::SetFailureWarning(WarnOfFailedSave); }},
    };
    for (const auto& [name, start] : services) {
        try {
            start();
        } catch (const std::exception& error) {
            engine::Log::Error("[ApplicationSession] Something is wrong with the {}: {}", name, error.what());
        }
    }
    services::Analytics::QuorSessionStart();
}

void ApplicationSession::MakeSettings()
{
    foundation::GameSettings::Hooks hooks;
    hooks.save = core::Persistence::UpdateSettings;
    hooks.saveGame = [this] {
        if (gameSession) {
            gameSession->Save();
        }
    };
    hooks.setFrameRate = [this](int framesPerSecond) {
        constexpr double restful = 30; // what phones take as their own measure
        application.SetFrameRate(framesPerSecond > 0 ? framesPerSecond : restful);
    };
    hooks.reload = [this] {
        returnsToSettings = true;
        Reload();
    };
    playerSettings =
        std::make_unique<foundation::GameSettings>(core::Persistence::LoadSettings(), std::move(hooks));
    Put(playerSettings.get());
}

void ApplicationSession::MakeConnectionVerifier()
{
    if (application.GetOptions().control) {
        engine::PretendReachability(true); // a run by commands repeats itself on every machine
    }
    connection = std::make_unique<foundation::ConnectionVerifier>(foundation::CoroutineRunner::Instance(),
                                                                  engine::CrashReporter::SetMetadata);
    connection->Initialize();
    Put(connection.get());
}

void ApplicationSession::ConnectToServer()
{
    const engine::Options& options = application.GetOptions();
    const auto chosen = options.own.find("server");
    // A run by commands reaches only what it was told to.
    const std::string address = chosen != options.own.end() ? chosen->second
                                : options.control           ? ""
                                                            : ui::ProductLinks::Get().server;
    if (address.empty()) {
        return;
    }
    if (!services::ServerBackend::IsSafe(address)) {
        throw std::invalid_argument(address + " is neither on this machine nor behind https");
    }
    online = std::make_unique<Online>(address);
    Put<services::User>(&online->Account());
    Put(&online->Server());
    Put(&online->Account());
    Put(&online->CloudSave());
}

void ApplicationSession::MeetFriends()
{
    people = MakePeople(online ? &online->Server() : nullptr, online ? &online->Account() : nullptr);
    Put<services::People>(people.get());
    if (online) {
        online->Carry(people->Telling(), [this] { return people->IsTelling(); });
        subscriptions += OnPause.Subscribe([this](bool isPaused) {
            if (isPaused) {
                people->Hurry();
            }
        });
    }
}

void ApplicationSession::MakeRemoteConfig()
{
    auto& remote = engine::Object::Create("RemoteConfig", &engine::World::Current().Persistent())
                       .Add<services::RemoteConfigManager>();
    const auto file = engine::DataFolder() / "remote_values.json";
    std::unique_ptr<services::IRemoteConfigService> source;
    if (online) {
        source = std::make_unique<services::ServerRemoteConfig>(
            online->Server(), engine::DataFolder() / "server_values.json", file);
    } else {
        source = std::make_unique<services::LocalRemoteConfig>(file);
    }
    remote.Setup(std::move(source), [this] { return connection && connection->HasConnection(); });
    Put(&remote);
    remote.KeepFetching();
}

void ApplicationSession::MakeAds()
{
    consent = std::make_shared<services::AppTrackingTransparencyModel>();
    Put(consent.get());
    subscriptions += ui::ExplainTracking(*consent);
    // No network can be reached from here: sponsors of the game's own world stand in.
    sponsors = std::make_shared<services::SponsorNetwork>();
    Put(sponsors.get());
    foundation::CoroutineRunner& runner = foundation::CoroutineRunner::Instance();
    const auto makeProvider = [this, &runner] {
        using services::AdType;
        return std::make_unique<services::NetworkAdProvider>(
            runner, sponsors,
            services::AdSettings{
                .units = {{AdType::Rewarded, "rewarded"}, {AdType::Rewarded, "rewarded_backfill", true}}});
    };
    ads = std::make_unique<services::AdManager>(
        runner, OnPause, services::AdManager::Parts{.makeDefaultProvider = makeProvider, .consent = consent});
    Put(ads.get());
    ads->Initialize(true);
}

void ApplicationSession::MeetPartners()
{
    // None can be reached from here: what it would be told is only noted.
    const ui::ProductLinks& links = ui::ProductLinks::Get();
    measuring = std::make_unique<services::MeasuringManager>(
        std::make_shared<services::NotingPartner>(),
        services::IMeasuringPartner::Keys{links.partnerKey, links.partnerSecret}, *consent, *ads, OnPause);
    Put(measuring.get());
}

void ApplicationSession::MakeStore()
{
    // No store can be reached from here: this one asks, and takes no money.
    store = std::make_unique<shop::LocalStore>(engine::DataFolder() / "store.json");
    Put(store.get());
    Put<shop::IStore>(store.get());
    store->Initialize();
}

void ApplicationSession::BuildGame()
{
    if (gameSession) {
        engine::Log::Error("[ApplicationSession] Multiple GameSession initialization denied.");
        return;
    }
    core::Persistence::HoldWrites();
    application.DoInPieces(
        [this] { return BuildNextPiece(); },
        [this] { return gameSession && gameSession->NeedsScene() && !engine::IsFirstSceneHere(); });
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
    // There the player has chosen another language.
    if (std::exchange(returnsToSettings, false)) {
        ui::PersistentUI::Current()->Find<ui::SettingsUI>()->Open();
    }
    return false;
}

void ApplicationSession::TellOfKeptSave() const
{
    if (const auto name = core::Persistence::TakeKeptSave()) {
        ui::QuietMoments::Await([name] {
            ui::PopupManager::DisplayAlert(
                foundation::Translate("Main/save_kept_popup_title"),
                foundation::LocalizedText("Main/save_kept_popup_description").Format(*name), {},
                foundation::Translate("Main/generic_ok"), ui::PopupManager::AboveEverything);
        });
    }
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
    if (online) {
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
    isWarning = false; // it went with the game
}

} // namespace game
