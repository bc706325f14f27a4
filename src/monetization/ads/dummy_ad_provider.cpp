#include "monetization/ads/dummy_ad_provider.h"

#include <utility>

namespace monetization {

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

engine::Routine Show(engine::Ref<DummyAdProvider> provider, bool& showing, DummyRewardedAd ad)
{
    co_await engine::NextFrame;
    if (provider) {
        showing = true;
        provider->OnAdOpening(ad);
    }
    co_await engine::NextFrame;
    if (provider) {
        showing = false;
        provider->OnUserEarnedReward(ad);
    }
    co_await engine::NextFrame;
    if (provider) {
        provider->OnAdClosed(ad);
    }
}

} // namespace

void DummyAdProvider::ShowAd(const std::string& source, std::function<void()> rewarded, AdType)
{
    host.Start(Show(this, showing, DummyRewardedAd(source, std::move(rewarded))));
}

} // namespace monetization
