#pragma once

#include "engine/scene/component.h"
#include "services/ads/ad_provider.h"
#include "services/consent/app_tracking_transparency_model.h"

#include <functional>
#include <memory>
#include <string>

namespace services {
class PlayStatistics;
}

namespace services {

/// Reports the ads of a network as events of the game; a dummy's aren't reported.
class RemoteAdsAnalytics {
public:
    virtual ~RemoteAdsAnalytics() = default;
    virtual void AdsWatched(int count);
    virtual void AdStarted(const std::string& adNetwork, const std::string& source);
    virtual void AdRewarded(const std::string& adNetwork, const std::string& source);
    virtual void AdImpression(IRewardedAd&, const PaidAdDetails&) {}
    virtual void AdFail(const std::string& adNetwork, const std::string& description);
};

/// The game's one way to rewarded ads, whoever provides them.
class AdManager {
public:
    struct Parts {
        /// Makes the provider for players who see ads; again each time it takes over.
        std::function<std::unique_ptr<IAdProvider>()> makeDefaultProvider;
        std::shared_ptr<RemoteAdsAnalytics> remoteAnalytics = std::make_shared<RemoteAdsAnalytics>();
        std::shared_ptr<AppTrackingTransparencyModel> consent =
            std::make_shared<AppTrackingTransparencyModel>();
    };

    /// Routines run on the given component; the event tells when the game leaves the screen (true) and comes
    /// back.
    AdManager(engine::Component& runner, engine::Event<bool>& onPause, Parts parts);

    /// With the type's readiness, after whatever may have changed it.
    engine::Event<bool> OnAvailabilityChanged;
    engine::Event<> OnAdStart;
    engine::Event<> OnAdFinish;
    /// In the thread in which the network tells it.
    engine::Event<const PaidAdDetails&> OnAdPaid;

    engine::RoutineHandle Initialize(bool autoLoadAds);
    /// Wait until the provider is up and the player's consent is settled.
    void LoadAd(AdType type);
    void LoadAllAds();

    /// The reward comes once the player has earned it. Nothing happens while another ad is showing.
    void ShowRewardedAd(AdType type, const std::string& source, std::function<void()> rewarded);
    bool IsShowing() const { return provider->IsShowing(); }
    bool IsReady(AdType type) const { return provider->IsReady(type); }

    void SetDefaultProvider();
    /// For a player who has bought himself free of ads.
    void SetDummyProvider();
    IAdProvider& ActiveProvider() const { return *provider; }

    /// Counts the ads that were watched; none while no game is running.
    void UpdateLocalAnalyticsInstance(services::PlayStatistics* statistics) { localAnalytics = statistics; }

    void ShowPrivacySettings() { provider->ShowPrivacySettings(); }
    bool IsGDPRGeography() const { return provider->IsGDPRUser(); }

private:
    void Activate(std::unique_ptr<IAdProvider> next);
    engine::Routine InitializeProvider(bool autoLoadAds);
    void Listen();
    void HandleReward(IRewardedAd& ad);
    bool CanLoad();
    void LogFailure(const char* what, IRewardedAd& ad, const std::string& message) const;

    engine::Component& host;
    Parts parts;
    std::unique_ptr<IAdProvider> provider;
    services::PlayStatistics* localAnalytics = nullptr;
    engine::RoutineHandle initializing;
    engine::Subscriptions listening; // to the active provider
    engine::Subscription pausing;
    engine::Subscription consenting;
    bool providerInitialized = false;
    bool loadPending = false;
    bool adOpen = false;
};

} // namespace services
