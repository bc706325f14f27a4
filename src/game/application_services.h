#pragma once

#include "engine/base/event.h"

#include <functional>
#include <memory>

namespace core {
class ApplicationSession;
}

namespace engine {
class Application;
}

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

class Online;

/// What serves every game of this run: settings, the server, friends, ads, the store. Each is found through
/// the application's session.
class ApplicationServices {
public:
    /// Restarting builds the game anew from its save, as another language needs.
    ApplicationServices(core::ApplicationSession& session, engine::Application& application,
                        std::function<void()> restart);
    ~ApplicationServices();

    /// One that fails is logged and left out: the player gets into the game whatever happens here.
    void Start();
    /// None where no server is set.
    Online* Server() const { return online.get(); }

private:
    void MakeSettings();
    void MakeConnectionVerifier();
    void ConnectToServer();
    void MeetFriends();
    void MakeRemoteConfig();
    void MakeAds();
    void MeetPartners();
    void MakeStore();

    core::ApplicationSession& session;
    engine::Application& application;
    std::function<void()> restart;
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
};

} // namespace game
