#pragma once

#include "engine/scene/component.h"
#include "services/ads/ad_provider.h"

#include <memory>

namespace services {

/// Grants every reward within three frames and shows nothing.
class DummyAdProvider final : public IAdProvider, public engine::Trackable {
public:
    explicit DummyAdProvider(engine::Component& runner) : host(runner) {}

    std::string Name() const override { return "DummyAdProvider"; }
    bool IsShowing() const override { return showing; }
    engine::Routine Initialize() override { co_return; }
    void LoadAd(AdType) override {}
    void LoadAllAds() override {}
    void ShowAd(const std::string& source, std::function<void()> rewarded, AdType type) override;
    void PruneAllExpiredAds(bool) override {}
    void ShowPrivacySettings() override {}
    bool IsReady(AdType) const override { return true; }
    bool IsGDPRUser() const override { return false; }

private:
    /// The ad outlives a provider that is replaced while it shows.
    static engine::Routine Show(engine::Ref<DummyAdProvider> provider, std::unique_ptr<IRewardedAd> ad);

    engine::Component& host;
    bool showing = false;
};

} // namespace services
