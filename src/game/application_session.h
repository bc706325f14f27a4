#pragma once

#include "core/session.h"
#include "engine/app/application.h"

#include <memory>
#include <optional>

namespace foundation {
class ConnectionVerifier;
class GameSettings;
} // namespace foundation

namespace services {
class AdManager;
class AppTrackingTransparencyModel;
class Circle;
class MeasuringManager;
class SponsorNetwork;
class User;
} // namespace services

namespace shop {
class LocalStore;
}

namespace game {

class GameSession;
class Online;

/// Starts the process-wide services once, makes the game session when the scene is ready, and takes both
/// down.
class ApplicationSession final : public core::ApplicationSession {
public:
    explicit ApplicationSession(engine::Application& application);
    ~ApplicationSession() override;

    /// Shows the logos; the game follows them.
    void Start();
    /// Makes the services; one that fails is logged and left out. Later calls do nothing.
    void Initialize();
    /// Makes the game session from the save, while the world stands still. There is one at a time.
    void BuildGame();
    /// False also when it couldn't be built: the save on disk is then as it was, and it can be tried again.
    bool HasGame() const { return gameSession != nullptr; }

    void Reload() override;
    void ReloadWithNewSave(std::shared_ptr<core::GameSaveFile> save) override;

private:
    /// A save that takes the place of the one in memory; an empty one stands for a new game.
    using Replacement = std::optional<std::shared_ptr<core::GameSaveFile>>;

    void MakeSettings();
    void MakeConnectionVerifier();
    void MakeAds();
    void MakeStore();
    void MeetPartners();
    void MakeRemoteConfig();
    void ConnectToServer();
    void MeetFriends();
    void RequestReload(Replacement replacement);
    engine::Routine RunReload();
    bool BuildNextPiece();
    void EndGame();
    void HandleQuit();
    void TellOfKeptSave() const;

    engine::Application& application;
    engine::Subscriptions subscriptions;
    std::unique_ptr<foundation::GameSettings> playerSettings;
    std::unique_ptr<foundation::ConnectionVerifier> connection;
    std::unique_ptr<services::User> user;
    std::unique_ptr<Online> online;
    std::unique_ptr<services::Circle> people;
    std::shared_ptr<services::AppTrackingTransparencyModel> consent;
    std::shared_ptr<services::SponsorNetwork> sponsors;
    std::unique_ptr<services::AdManager> ads;
    std::unique_ptr<services::MeasuringManager> measuring;
    std::unique_ptr<shop::LocalStore> store;
    std::unique_ptr<GameSession> gameSession;
    Replacement nextSave; // of the reload in progress; a later request changes it
    bool reloading = false;
    bool returnsToSettings = false;
    bool initialized = false;
};

} // namespace game
