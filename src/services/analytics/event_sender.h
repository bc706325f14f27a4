#pragma once

#include "services/analytics/analytics_manager.h"
#include "services/cloud/account.h"

#include <deque>
#include <string>

namespace services {

/// Brings the events to the server, many at a time, while the player is signed in. Folders of his machine
/// stay at home, since his name may stand in them. When too many wait, the oldest are dropped.
class EventSender {
public:
    EventSender(Backend& itsServer, Account& itsAccount);

    /// Runs as long as the game.
    engine::Routine Run();
    /// The game may end: what there is goes at once.
    void Hurry() { isUrgent = true; }

private:
    void Take(const AnalyticsEvent& event);
    bool IsDue() const;

    Backend& server;
    Account& account;
    std::deque<std::string> waiting; // each as JSON
    double nextCall = 0;
    bool isUrgent = false;
    bool wasRefused = false;
    engine::Subscription subscription;
};

} // namespace services
