#include "services/ads/ad_manager.h"

#include "engine/base/log.h"
#include "foundation/settings/tuning.h"
#include "services/ads/dummy_ad_provider.h"
#include "services/analytics/events.h"
#include "services/play_statistics.h"

#include <algorithm>
#include <array>
#include <utility>

namespace services {

namespace {

const char* ToText(AdType type)
{
    return type == AdType::Rewarded ? "Rewarded" : "Interstitial";
}

} // namespace

void RemoteAdsAnalytics::AdsWatched(int count)
{
    services::Analytics::AdsWatched(count);
}

void RemoteAdsAnalytics::AdStarted(const std::string& adNetwork, const std::string& source)
{
    services::Analytics::AdStarted(adNetwork, source);
}

void RemoteAdsAnalytics::AdRewarded(const std::string& adNetwork, const std::string& source)
{
    services::Analytics::AdRewarded(adNetwork, source);
}

void RemoteAdsAnalytics::AdFail(const std::string& adNetwork, const std::string& description)
{
    services::Analytics::AdFail(adNetwork, description);
}

AdManager::AdManager(engine::Component& runner, engine::Event<bool>& onPause, Parts theParts)
    : host(runner), parts(std::move(theParts)), provider(parts.makeDefaultProvider())
{
    pausing = onPause.Subscribe([this](bool paused) {
        if (!paused) {
            provider->PruneAllExpiredAds(true);
        }
    });
}

engine::RoutineHandle AdManager::Initialize(bool autoLoadAds)
{
    if (!parts.consent->IsConsentDefined()) {
        consenting = parts.consent->OnPermissionStatusChanged.Subscribe([this](bool) {
            consenting.End();
            if (loadPending) {
                LoadAllAds();
            }
        });
    }
    return initializing = host.Start(InitializeProvider(autoLoadAds));
}

engine::Routine AdManager::InitializeProvider(bool autoLoadAds)
{
    providerInitialized = false;
    Listen();
    co_await provider->Initialize();
    providerInitialized = true;
    if (autoLoadAds || loadPending) {
        LoadAllAds();
    }
}

void AdManager::Activate(std::unique_ptr<IAdProvider> next)
{
    initializing.Stop();
    listening.Clear();
    provider = std::move(next);
    if (std::exchange(adOpen, false)) {
        OnAdFinish(); // its end would go unheard
    }
    initializing = host.Start(InitializeProvider(true));
}

void AdManager::SetDefaultProvider()
{
    Activate(parts.makeDefaultProvider());
}

void AdManager::SetDummyProvider()
{
    Activate(std::make_unique<DummyAdProvider>(host));
}

void AdManager::Listen()
{
    listening.Clear();
    const auto tellAvailability = [this](IRewardedAd& ad) { OnAvailabilityChanged(IsReady(ad.Type())); };
    listening += provider->OnAdLoaded.Subscribe(tellAvailability);
    listening += provider->OnAdFailedToLoad.Subscribe([=, this](IRewardedAd& ad, const std::string& message) {
        LogFailure("load", ad, message);
        tellAvailability(ad);
    });
    listening += provider->OnAdOpening.Subscribe([this](IRewardedAd& ad) {
        if (!ad.IsDummy()) {
            parts.remoteAnalytics->AdStarted(ad.MediationAdapterClassName(), ad.Source());
        }
        adOpen = true;
        OnAdStart();
    });
    listening += provider->OnAdFailedToShow.Subscribe([=, this](IRewardedAd& ad, const std::string& message) {
        if (!ad.IsDummy()) {
            parts.remoteAnalytics->AdFail(ad.MediationAdapterClassName(), message);
        }
        LogFailure("show", ad, message);
        tellAvailability(ad);
    });
    listening += provider->OnUserEarnedReward.Subscribe([this](IRewardedAd& ad) { HandleReward(ad); });
    listening += provider->OnAdClosed.Subscribe([=, this](IRewardedAd& ad) {
        adOpen = false;
        tellAvailability(ad);
        OnAdFinish();
    });
    listening += provider->OnAdPaid.Subscribe([this](IRewardedAd& ad, const PaidAdDetails& details) {
        parts.remoteAnalytics->AdImpression(ad, details);
        OnAdPaid(details);
    });
}

void AdManager::HandleReward(IRewardedAd& ad)
{
    if (localAnalytics) {
        localAnalytics->OnAdWatched();
    }
    if (!ad.IsDummy()) {
        const int watched = localAnalytics ? localAnalytics->Model().totalAdsWatched : 0;
        if (std::ranges::count(foundation::Settings::AnalyticsSettings::AdsWatched, watched) > 0) {
            parts.remoteAnalytics->AdsWatched(watched);
        }
        parts.remoteAnalytics->AdRewarded(ad.MediationAdapterClassName(), ad.Source());
    }
    ad.ApplyReward();
}

bool AdManager::CanLoad()
{
    loadPending = !parts.consent->IsConsentDefined() || !providerInitialized;
    return !loadPending;
}

void AdManager::LoadAd(AdType type)
{
    if (CanLoad()) {
        provider->LoadAd(type);
    }
}

void AdManager::LoadAllAds()
{
    if (CanLoad()) {
        provider->LoadAllAds();
    }
}

void AdManager::ShowRewardedAd(AdType type, const std::string& source, std::function<void()> rewarded)
{
    if (IsShowing()) {
        engine::Log::Info("[AdProvider:{}] {} Ad show fail. Ad is already showing.", provider->Name(),
                          ToText(type));
        return;
    }
    engine::Log::Info("[AdProvider:{}] Show {} Ad Requested. IsReady? {}", provider->Name(), ToText(type),
                      provider->IsReady(type) ? "True" : "False");
    provider->ShowAd(source, std::move(rewarded), type);
}

void AdManager::LogFailure(const char* what, IRewardedAd& ad, const std::string& message) const
{
    engine::Log::Error("[AdProvider:{}] Failed to {} ad. {}: {}", provider->Name(), what,
                       ad.MediationAdapterClassName(), message);
}

} // namespace services
