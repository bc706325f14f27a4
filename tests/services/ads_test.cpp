/*
 * Checks how AdManager passes requests on to its current provider and what it does when an ad is
 * watched. The fake provider, the fake reports and some listeners write words into one shared
 * trace, which shows both what happened and in which order. Ads puts the manager together with
 * these fakes, and a case steps the world frame by frame, because providers start, and the dummy
 * one pays, over several frames.
 */
#include "core/save/analytics_model.h"
#include "engine/scene/world.h"
#include "expected_errors.h"
#include "foundation/routine/coroutine_runner.h"
#include "services/ads/ad_manager.h"
#include "services/play_statistics.h"

#include <doctest/doctest.h>

#include <string>

using namespace services;

namespace {

struct Ad final : IRewardedAd {
    AdType Type() const override { return AdType::Rewarded; }
    const std::string& Source() const override { return source; }
    bool Expired() const override { return false; }
    bool Loaded() const override { return true; }
    std::string MediationAdapterClassName() const override { return "Adapter"; }
    void ApplyReward() override { reward(); }

    std::string source;
    std::function<void()> reward;
};

// Shared by the fakes, since the manager creates its providers itself and a case has no direct
// hold on them. The constructor of Ads empties it, so nothing carries over between cases.
std::string trace;

struct Network final : IAdProvider {
    std::string Name() const override { return "Network"; }
    bool IsShowing() const override { return showing; }
    // Takes a frame, so the provider isn't up yet when the manager's Initialize returns.
    engine::Routine Initialize() override { co_await engine::NextFrame; }
    void LoadAd(AdType) override { trace += "load "; }
    void LoadAllAds() override { trace += "loadAll "; }
    // The ad stays open until Finish is called, which leaves room to ask for a second one in the
    // meantime.
    void ShowAd(const std::string& source, std::function<void()> rewarded, AdType) override
    {
        ad.source = source;
        ad.reward = std::move(rewarded);
        showing = true;
        OnAdOpening(ad);
    }
    void Finish()
    {
        // The reward comes while the ad still counts as showing. The flag is cleared before
        // OnAdClosed, so its listeners find the provider free again.
        OnUserEarnedReward(ad);
        showing = false;
        OnAdClosed(ad);
    }
    void PruneAllExpiredAds(bool) override { trace += "prune "; }
    void ShowPrivacySettings() override {}
    bool IsReady(AdType) const override { return true; }
    bool IsGDPRUser() const override { return false; }

    Ad ad;
    bool showing = false;
};

struct Reports final : RemoteAdsAnalytics {
    void AdsWatched(int count) override { trace += "watched" + std::to_string(count) + ' '; }
    void AdRewarded(const std::string&, const std::string& source) override { trace += source + ' '; }
};

struct Consent final : AppTrackingTransparencyModel {
    bool IsConsentDefined() const override { return defined; }
    bool defined = true;
};

struct Ads {
    Ads()
    {
        trace.clear();
        manager.UpdateLocalAnalyticsInstance(&statistics);
    }
    void PassFrames(int count)
    {
        for (int i = 0; i < count; ++i) {
            world.Step(1.0 / 60);
        }
    }
    // Returns the trace and empties it, so a check sees just what was added since the last one.
    std::string TakeTrace() { return std::exchange(trace, {}); }

    // The runner needs the world, the statistics need the counts, and the manager uses nearly all
    // of them. It is built last and therefore destroyed first.
    engine::World world;
    foundation::CoroutineRunner& runner = engine::Object::Create("Game").Add<foundation::CoroutineRunner>();
    engine::Event<bool> onPause;
    core::AnalyticsModel counts;
    services::PlayStatistics statistics{counts};
    std::shared_ptr<Consent> consent = std::make_shared<Consent>();
    AdManager manager{runner,
                      onPause,
                      {.makeDefaultProvider = [] { return std::make_unique<Network>(); },
                       .remoteAnalytics = std::make_shared<Reports>(),
                       .consent = consent}};
};

} // namespace

TEST_CASE("Ads load once the provider is up and the player has answered")
{
    Ads ads;
    ads.consent->defined = false;
    ads.manager.Initialize(false);
    // Asked too early: the player hasn't answered yet, so the request leaves no trace, even after
    // the provider is up.
    ads.manager.LoadAd(AdType::Rewarded);
    ads.PassFrames(3);
    CHECK(ads.TakeTrace() == "");
    ads.consent->defined = true;
    ads.consent->OnPermissionStatusChanged(false);
    // The answer sets off the load of all ads at once. That the event carries false doesn't hold
    // it back.
    CHECK(ads.TakeTrace() == "loadAll ");
    ads.manager.LoadAd(AdType::Rewarded);
    ads.onPause(true);
    ads.onPause(false);
    // Going into the pause and coming back lead to one prune between them, not two.
    CHECK(ads.TakeTrace() == "load prune ");
}

TEST_CASE("A watched ad is counted, reported and rewarded once, whichever providers came before")
{
    const ExpectedErrors errors{"there is no hangar on screen"};
    Ads ads;
    ads.counts.totalAdsWatched = 4;
    // Starting twice and changing providers back and forth must not leave a second listener
    // behind, or the one ad below would be counted and paid twice.
    ads.manager.Initialize(true);
    ads.manager.Initialize(true); // as when the connection returns
    ads.manager.SetDummyProvider();
    ads.manager.SetDefaultProvider();
    ads.PassFrames(3);
    // Drops what was loaded during the start, so the trace at the end holds the reports alone.
    ads.TakeTrace();

    int rewards = 0;
    ads.manager.ShowRewardedAd(AdType::Rewarded, "IdleReward", [&] { ++rewards; });
    // Asked for while the first ad is still open, so it has to be ignored. The 100 would give it
    // away in the sum.
    ads.manager.ShowRewardedAd(AdType::Rewarded, "Other", [&] { rewards += 100; });
    // The cast holds because SetDefaultProvider made a Network the active provider again.
    static_cast<Network&>(ads.manager.ActiveProvider()).Finish();
    CHECK(rewards == 1);
    CHECK(ads.counts.totalAdsWatched == 5);
    CHECK(ads.TakeTrace() == "watched5 IdleReward ");
}

TEST_CASE("Who is free of ads is rewarded within three frames, and nothing is reported")
{
    Ads ads;
    ads.manager.SetDummyProvider();
    ads.manager.OnAdStart.Always([] { trace += "start "; });
    ads.manager.OnAdFinish.Always([] { trace += "finish "; });
    ads.manager.ShowRewardedAd(AdType::Interstitial, "IdleReward", [] { trace += "reward "; });
    // One event comes in each frame, in this order. The trace is checked to be empty before the
    // step, so an event that comes too early fails as well.
    for (const char* event : {"start ", "reward ", "finish "}) {
        CHECK(ads.TakeTrace() == "");
        ads.PassFrames(1);
        CHECK(trace == event);
        trace.clear();
    }
    // The reward still counts in the local statistics, while the exact traces above leave no room
    // for a remote report.
    CHECK(ads.counts.totalAdsWatched == 1);
}
