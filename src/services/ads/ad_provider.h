#pragma once

#include "engine/base/event.h"
#include "engine/routine/routine.h"

#include <functional>
#include <string>

namespace services {

enum class AdType { Rewarded, Interstitial };

/// A full-screen ad, from its loading to its end.
class IRewardedAd {
public:
    virtual ~IRewardedAd() = default;

    virtual AdType Type() const = 0;
    /// What the player is shown it for.
    virtual const std::string& Source() const = 0;
    virtual bool Expired() const = 0;
    virtual bool Loaded() const = 0;
    /// Who served the ad behind the network.
    virtual std::string MediationAdapterClassName() const = 0;
    virtual void ApplyReward() = 0;
    /// One that stands in where the player has bought himself free of ads.
    virtual bool IsDummy() const { return false; }
};

/// What one impression has earned.
struct PaidAdDetails {
    std::string adUnitId;
    std::string currencyCode;
    double value = 0;
    std::string adapterName;
    std::string placementName;
    std::string adType;
};

/// Where ads come from. The outcome of a load is always told in a later frame, since whoever hears of a
/// failure asks for the next load at once.
class IAdProvider {
public:
    virtual ~IAdProvider() = default;

    engine::Event<IRewardedAd&> OnAdLoaded;
    engine::Event<IRewardedAd&, const std::string&> OnAdFailedToLoad;
    engine::Event<IRewardedAd&, const std::string&> OnAdFailedToShow;
    engine::Event<IRewardedAd&> OnAdOpening;
    engine::Event<IRewardedAd&> OnAdClosed;
    engine::Event<IRewardedAd&> OnUserEarnedReward;
    engine::Event<IRewardedAd&, const PaidAdDetails&> OnAdPaid;

    /// For logs.
    virtual std::string Name() const = 0;
    virtual bool IsShowing() const = 0;
    virtual engine::Routine Initialize() = 0;
    virtual void LoadAd(AdType type) = 0;
    virtual void LoadAllAds() = 0;
    virtual void ShowAd(const std::string& source, std::function<void()> rewarded, AdType type) = 0;
    virtual void PruneAllExpiredAds(bool loadAds) = 0;
    virtual void ShowPrivacySettings() = 0;
    virtual bool IsReady(AdType type) const = 0;
    virtual bool IsGDPRUser() const = 0;
};

} // namespace services
