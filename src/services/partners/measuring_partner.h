#pragma once

#include "services/analytics/analytics_manager.h"

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <utility>

namespace services {

class AdManager;
class AppTrackingTransparencyModel;

/// A service that measures which advertising brings players, as a phone's own library reaches it: the one
/// class that a new partner needs. It calls back on the main thread.
class IMeasuringPartner {
public:
    virtual ~IMeasuringPartner() = default;

    /// What it knows the game by. Neither belongs into a log.
    struct Keys {
        std::string key;
        std::string secret;
    };
    /// Calls back once it takes events. One that has no connection may never do so.
    virtual void Start(const Keys& keys, std::function<void()> ready) = 0;
    /// Whether it may recognise the player elsewhere.
    virtual void AllowTracking(bool isAllowed) = 0;
    virtual void Send(const std::string& event, const Parameters& parameters) = 0;
};

/// Stands in where no partner can be reached: what it would be told is written to the event file.
class NotingPartner final : public IMeasuringPartner {
public:
    void Start(const Keys&, std::function<void()> ready) override { ready(); }
    void AllowTracking(bool) override {}
    void Send(const std::string& event, const Parameters& parameters) override;
};

/// Tells a partner what it measures: that the game is opened, how far players come, and what they spend.
/// Nothing is sent before the player has answered the question of tracking, where he is asked.
class MeasuringManager {
public:
    MeasuringManager(std::shared_ptr<IMeasuringPartner> itsPartner, IMeasuringPartner::Keys itsKeys,
                     AppTrackingTransparencyModel& itsConsent, AdManager& ads, engine::Event<bool>& onPause);

    /// Waits until the partner is ready.
    void LogAppEvent(std::string name, Parameters parameters = {});
    void LogPurchase(std::string_view productId, double price, bool isRestored);

private:
    void Start();
    void HandleReady();
    void Translate(const AnalyticsEvent& event);

    std::shared_ptr<IMeasuringPartner> partner;
    IMeasuringPartner::Keys keys;
    AppTrackingTransparencyModel& consent;
    std::deque<std::pair<std::string, Parameters>> pendingEvents;
    bool isReady = false;
    engine::Subscriptions subscriptions;
};

} // namespace services
