/*
 * Builds the services of the running game one after another, keeps them alive and puts them into
 * the session, where other code finds them. Start runs the steps in a fixed order because later
 * ones use what earlier ones have made: friends and remote values look for the server connection,
 * and partners need both the consent and the ads. A step that throws is logged and the next ones
 * still run, so several steps check whether an earlier result is there.
 */
#include "game/application_services.h"

#include "core/save/persistence.h"
#include "core/session.h"
#include "engine/app/application.h"
#include "engine/app/crash_reporter.h"
#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/net/reachability.h"
#include "engine/scene/world.h"
#include "foundation/content/asset_bundle_manager.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/routine/coroutine_runner.h"
#include "foundation/settings/game_settings.h"
#include "foundation/text/string_extensions.h"
#include "foundation/thread/main_thread.h"
#include "foundation/version/application_version.h"
#include "foundation/version/version_info.h"
#include "game/friends.h"
#include "game/online.h"
#include "game/save_warnings.h"
#include "services/ads/ad_manager.h"
#include "services/ads/network_ad_provider.h"
#include "services/ads/sponsor_network.h"
#include "services/analytics/error_reports.h"
#include "services/consent/app_tracking_transparency_model.h"
#include "services/partners/measuring_partner.h"
#include "services/remote_config/remote_config_manager.h"
#include "services/remote_config/server_remote_config.h"
#include "services/user.h"
#include "shop/local_store.h"
#include "ui/ads/tracking_popup.h"
#include "ui/links/product_links.h"

#include <exception>
#include <filesystem>
#include <string>
#include <string_view>
#include <utility>

namespace game {

namespace {

/// What support wants to know of a run that has crashed.
void TellCrashReports()
{
    engine::CrashReporter::SetMetadata("game_version", foundation::ApplicationVersion().ToString());
    engine::CrashReporter::SetMetadata("build", foundation::VersionInfo::LoadVersionInfo().buildNumber);
    // The crash reports are set up before the server is, so the id comes from what was saved
    // earlier. Without one the entry is left out.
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

ApplicationServices::ApplicationServices(core::ApplicationSession& theirSession, engine::Application& running,
                                         std::function<void()> restarting)
    : session(theirSession),
      application(running),
      restart(std::move(restarting)),
      user(std::make_unique<services::User>())
{
    // There is a user from the start, even without a server. ConnectToServer later puts the online
    // account under this same type.
    session.Put(user.get());
}

ApplicationServices::~ApplicationServices() = default;

void ApplicationServices::Start()
{
    // The order matters: a new part has to stand after those whose results it uses.
    const std::pair<std::string_view, std::function<void()>> parts[] = {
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
        {"warning of failed saves", WarnOfFailedSaves},
    };
    for (const auto& [name, start] : parts) {
        // One try for each part, so that a failure costs only that part and not the start of the
        // game. What isn't a std::exception still gets through.
        try {
            start();
        } catch (const std::exception& error) {
            engine::Log::Error("[ApplicationSession] Something is wrong with the {}: {}", name, error.what());
        }
    }
}

void ApplicationServices::MakeSettings()
{
    foundation::GameSettings::Hooks hooks;
    hooks.save = core::Persistence::UpdateSettings;
    hooks.saveGame = [] {
        // Asked at each call, since there may be no game running when the settings want it saved.
        if (core::GameSession* game = core::GameSession::Current()) {
            game->Save();
        }
    };
    hooks.setFrameRate = [this](int framesPerSecond) {
        constexpr double restful = 30; // what phones take as their own measure
        // Zero or a negative rate means that none was chosen, and gives 30.
        application.SetFrameRate(framesPerSecond > 0 ? framesPerSecond : restful);
    };
    hooks.reload = restart;
    playerSettings =
        std::make_unique<foundation::GameSettings>(core::Persistence::LoadSettings(), std::move(hooks));
    session.Put(playerSettings.get());
}

void ApplicationServices::MakeConnectionVerifier()
{
    if (application.GetOptions().control) {
        // Has to come before the verifier is made and initialized, so that it finds the pretended
        // state from its first look on.
        engine::PretendReachability(true); // a run by commands repeats itself on every machine
    }
    connection = std::make_unique<foundation::ConnectionVerifier>(foundation::CoroutineRunner::Instance(),
                                                                  engine::CrashReporter::SetMetadata);
    connection->Initialize();
    session.Put(connection.get());
}

void ApplicationServices::ConnectToServer()
{
    const engine::Options& options = application.GetOptions();
    // A "server" option wins over everything, even when it is empty, which then means no server.
    // Without it, a run by commands gets none and a normal run takes the address of the product
    // links.
    const auto chosen = options.own.find("server");
    // A run by commands reaches only what it was told to.
    const std::string address = chosen != options.own.end() ? chosen->second
                                : options.control           ? ""
                                                            : ui::ProductLinks::Get().server;
    if (address.empty()) {
        // online stays null, which is how the later steps know that they have to do without a
        // server.
        return;
    }
    if (!services::ServerBackend::IsSafe(address)) {
        // Start catches this and logs it. As online isn't made yet, the game goes on as it does
        // without an address.
        throw std::invalid_argument(address + " is neither on this machine nor behind https");
    }
    online = std::make_unique<Online>(address);
    // Put twice, here as a plain User and below under its own type, so that code which knows only
    // one of the two finds the same account.
    session.Put<services::User>(&online->Account());
    session.Put(&online->Server());
    session.Put(&online->Account());
    session.Put(&online->CloudSave());
}

void ApplicationServices::MeetFriends()
{
    // Null pointers tell MakePeople that there is no server; people is made in either case.
    people = MakePeople(online ? &online->Server() : nullptr, online ? &online->Account() : nullptr);
    session.Put<services::People>(people.get());
    if (online) {
        online->Carry(people->Telling(), [this] { return people->IsTelling(); });
        subscriptions += session.OnPause.Subscribe([this](bool isPaused) {
            // The event comes with false when the game goes on again, and nothing is to be done
            // then.
            if (isPaused) {
                people->Hurry();
            }
        });
    }
}

void ApplicationServices::MakeRemoteConfig()
{
    auto& remote = engine::Object::Create("RemoteConfig", &engine::World::Current().Persistent())
                       .Add<services::RemoteConfigManager>();
    // Both sources get this file. The one for the server also has a file of its own for the
    // server's values.
    const auto file = engine::DataFolder() / "remote_values.json";
    std::unique_ptr<services::IRemoteConfigService> source;
    if (online) {
        source = std::make_unique<services::ServerRemoteConfig>(
            online->Server(), engine::DataFolder() / "server_values.json", file);
    } else {
        source = std::make_unique<services::LocalRemoteConfig>(file);
    }
    remote.Setup(
        std::move(source), [this] { return connection && connection->HasConnection(); },
        services::ReadShippedValues());
    session.Put(&remote);
    // Only after Setup, which hands over the source that is fetched from.
    remote.KeepFetching();
}

void ApplicationServices::MakeAds()
{
    // Made first because the explanation, the ad manager and, in the next step, the partners all
    // work with this one object.
    consent = std::make_shared<services::AppTrackingTransparencyModel>();
    session.Put(consent.get());
    subscriptions += ui::ExplainTracking(*consent);
    // No network can be reached from here: sponsors of the game's own world stand in.
    sponsors = std::make_shared<services::SponsorNetwork>();
    session.Put(sponsors.get());
    foundation::CoroutineRunner& runner = foundation::CoroutineRunner::Instance();
    // Each call makes a new provider, but all of them share the same sponsors and runner.
    const auto makeProvider = [this, &runner] {
        using services::AdType;
        return std::make_unique<services::NetworkAdProvider>(
            runner, sponsors,
            services::AdSettings{
                .units = {{AdType::Rewarded, "rewarded"}, {AdType::Rewarded, "rewarded_backfill", true}}});
    };
    ads = std::make_unique<services::AdManager>(
        runner, session.OnPause,
        services::AdManager::Parts{.makeDefaultProvider = makeProvider, .consent = consent});
    session.Put(ads.get());
    // Comes after the ads are in the session, so code that runs during it can already find them
    // there.
    ads->Initialize(true);
}

void ApplicationServices::MeetPartners()
{
    // None can be reached from here: what it would be told is only noted.
    const ui::ProductLinks& links = ui::ProductLinks::Get();
    // Dereferences consent and ads, so this step can't be moved before MakeAds.
    measuring = std::make_unique<services::MeasuringManager>(
        std::make_shared<services::NotingPartner>(),
        services::IMeasuringPartner::Keys{links.partnerKey, links.partnerSecret}, *consent, *ads,
        session.OnPause);
    session.Put(measuring.get());
}

void ApplicationServices::MakeStore()
{
    // No store can be reached from here: this one asks, and takes no money.
    store = std::make_unique<shop::LocalStore>(engine::DataFolder() / "store.json");
    session.Put(store.get());
    // The same store under its interface as well, for code that doesn't care which kind of store
    // it is.
    session.Put<shop::IStore>(store.get());
    store->Initialize();
}

} // namespace game
