#pragma once

#include "services/analytics/analytics_manager.h"
#include "services/cloud/backend.h"
#include "services/user.h"

#include <deque>
#include <string>

namespace services {

/// Brings the events to the server, many at a time, while the player is signed in. Reports of errors stay at
/// home, since they may tell of the player's files. What can't be sent for long is dropped.
class EventSender {
public:
    EventSender(Backend& itsServer, const User& itsPlayer);

    /// Runs as long as the game.
    engine::Routine Run();
    /// The game may end: what there is goes at once.
    void Hurry() { isUrgent = true; }

private:
    void Take(const AnalyticsEvent& event);
    bool IsDue() const;

    Backend& server;
    const User& player;
    std::deque<std::string> waiting; // each as JSON
    double nextCall = 0;
    bool isUrgent = false;
    engine::Subscription subscription;
};

} // namespace services
