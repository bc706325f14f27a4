#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"
#include "services/analytics/event_sender.h"
#include "services/cloud/cloud_save.h"
#include "services/cloud/server_backend.h"

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace core {
class GameSession;
}

namespace game {

/// The game's ties to its server. Exists only where one is set.
class Online {
public:
    explicit Online(const std::string& address);
    ~Online();

    /// There is a connection, and a game in progress.
    static bool IsReady();
    /// Keeps copies of the save at moments that would hurt to lose, for as long as the result lives.
    static engine::Subscriptions KeepBackups(core::GameSession& session);

    services::Backend& Server() { return server; }
    services::Account& Account() { return account; }
    services::CloudSave& CloudSave() { return cloudSave; }

    /// A routine that goes on while there are no frames. While it is busy, the game doesn't close at once.
    void Carry(engine::RoutineHandle routine, std::function<bool()> isBusy)
    {
        work.push_back({routine, std::move(isBusy)});
    }
    /// The game leaves the screen, and perhaps never comes back: what there is to send goes on its way.
    void Leave();
    /// While there are no frames: hears what the server has answered.
    void GoOn();
    /// The game closes. Lets what is on its way arrive, but the player doesn't wait for long.
    void Finish();

private:
    struct Work {
        engine::RoutineHandle routine;
        std::function<bool()> isBusy;
    };
    void FollowPlayer();

    services::ServerBackend server;
    services::Account account;
    services::CloudSave cloudSave;
    services::EventSender events;
    std::vector<Work> work;
    engine::Subscription touching;
    engine::RoutineHandle resting; // from the player's last touch on
    double lastTouch = 0;          // real seconds
};

} // namespace game
