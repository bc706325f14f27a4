#include "services/ads/dummy_ad_provider.h"

#include <utility>

namespace services {

namespace {

class DummyRewardedAd final : public IRewardedAd {
public:
    DummyRewardedAd(std::string itsSource, std::function<void()> itsReward)
        : source(std::move(itsSource)), reward(std::move(itsReward))
    {
    }

    AdType Type() const override { return AdType::Rewarded; }
    const std::string& Source() const override { return source; }
    bool Expired() const override { return false; }
    bool Loaded() const override { return true; }
    std::string MediationAdapterClassName() const override { return "DummyQuorAd"; }
    void ApplyReward() override
    {
        if (reward) {
            reward();
        }
    }
    bool IsDummy() const override { return true; }

private:
    std::string source;
    std::function<void()> reward;
};

} // namespace

void DummyAdProvider::ShowAd(const std::string& source, std::function<void()> rewarded, AdType)
{
    showing = true;
    host.Start(Show(this, std::make_unique<DummyRewardedAd>(source, std::move(rewarded))));
}

engine::Routine DummyAdProvider::Show(engine::Ref<DummyAdProvider> provider, std::unique_ptr<IRewardedAd> ad)
{
    co_await engine::NextFrame;
    if (provider) {
        provider->OnAdOpening(*ad);
    }
    co_await engine::NextFrame;
    if (provider) {
        provider->showing = false;
        provider->OnUserEarnedReward(*ad);
    }
    co_await engine::NextFrame;
    if (provider) {
        provider->OnAdClosed(*ad);
    }
}

} // namespace services
