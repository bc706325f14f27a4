/*
 * Drives NetworkAdProvider with a fake ad network and simulated time. Device supplies what the
 * provider needs, namely a world, a routine runner, a connection verifier and a session, and
 * starts it with a main and a backfill unit. The fake network counts starts and loads and keeps
 * the callbacks of the ad on show, so a case decides when that ad is earned or closed. Since loads
 * and retries run as routines, a case has to call Pass before their results can be seen.
 */
#include "core/save/game_save_file.h"
#include "core/session.h"
#include "engine/net/reachability.h"
#include "engine/scene/world.h"
#include "foundation/net/connection_verifier.h"
#include "foundation/routine/coroutine_runner.h"
#include "services/ads/network_ad_provider.h"

#include <doctest/doctest.h>

#include <map>

using namespace services;

namespace {

/// Does what the test wants it to.
struct Network final : IAdNetwork {
    struct NetworkAd final : Ad {
        explicit NetworkAd(Network& from) : network(from) {}
        std::string Server() const override { return "Server"; }
        // The callbacks are kept in the network and not in the ad, so a case can still call them,
        // even twice, when the provider has already let go of the ad.
        void Show(Showing tell) override
        {
            network.shown = std::move(tell);
            if (network.failsToShow) {
                network.shown.failed("broken");
            } else {
                network.shown.opened();
            }
        }
        Network& network;
    };

    std::string Name() const override { return "Network"; }
    void Start(std::function<void(bool)> done) override
    {
        ++starts;
        done(serves);
    }
    void Load(const std::string& unit, Loaded done) override
    {
        // Counted before the outcome is known, so failed loads are included. The answer comes from
        // within Load itself, so the provider has to cope with being called back before Load
        // returns.
        ++loads[unit];
        if (hasAds) {
            done(std::make_unique<NetworkAd>(*this), "");
        } else {
            done(nullptr, "nothing there");
        }
    }

    bool serves = true;
    bool hasAds = true;
    bool failsToShow = false;
    int starts = 0;
    std::map<std::string, int> loads;
    Showing shown;
};

// The game around the provider. The verifier is put into the session before the provider starts,
// and the short Pass at the end lets its start-up finish before the case begins.
struct Device : core::ApplicationSession {
    Device()
    {
        engine::PretendReachability(true);
        verifier.Initialize();
        Put(&verifier);
        provider = std::make_unique<NetworkAdProvider>(
            runner, network,
            AdSettings{.units = {{AdType::Rewarded, "main"}, {AdType::Rewarded, "backfill", true}}});
        starting = runner.Start(provider->Initialize());
        Pass(0.1);
    }
    // The pretended reachability isn't part of this object, so it is set back here for the tests
    // that follow.
    ~Device() override { engine::PretendReachability(true); }
    void Reload() override {}
    void ReloadWithNewSave(std::shared_ptr<core::GameSaveFile>) override {}

    void Pass(double seconds)
    {
        // Goes in small steps, so that routines waiting for a frame or a delay run in turn, as in
        // a game, and not after one big jump.
        for (double passed = 0; passed < seconds; passed += 0.05) {
            world.Step(0.05);
        }
    }
    bool IsReady() const { return provider->IsReady(AdType::Rewarded); }
    void Show()
    {
        provider->ShowAd(
            "Test", [this] { ++rewards; }, AdType::Rewarded);
    }

    // The order matters: the runner lives on an object in the world, and the verifier and the
    // provider use the runner. Destruction goes the other way round, so the world goes last of
    // these.
    engine::World world;
    foundation::CoroutineRunner& runner = engine::Object::Create("Ads").Add<foundation::CoroutineRunner>();
    foundation::ConnectionVerifier verifier{runner};
    std::shared_ptr<Network> network = std::make_shared<Network>();
    std::unique_ptr<NetworkAdProvider> provider;
    engine::RoutineHandle starting;
    int rewards = 0;
};

} // namespace

TEST_CASE_FIXTURE(Device, "An ad pays once when it was watched, and nothing when it was closed early")
{
    provider->LoadAllAds();
    // Long enough for the backfill too, which doesn't load together with the main unit but waits
    // for its turn.
    Pass(12);
    CHECK(network->loads == std::map<std::string, int>{{"main", 1}, {"backfill", 1}});
    Show();
    CHECK(provider->IsShowing());
    network->shown.closed();
    CHECK_FALSE(provider->IsShowing());
    CHECK(rewards == 0);
    // Closing an ad starts the load of the next one at once, even when nothing was earned.
    CHECK(network->loads["main"] == 2);

    Pass(0.2);
    // The callback given to ShowAd runs when ApplyReward is called, which this listener does.
    provider->OnUserEarnedReward.Always([](IRewardedAd& ad) { ad.ApplyReward(); });
    Show();
    network->shown.earned();
    // The network may repeat its calls. The second earned and the second closed must not pay
    // again.
    network->shown.earned();
    network->shown.closed();
    network->shown.closed();
    CHECK(rewards == 1);

    Pass(0.2);
    network->failsToShow = true;
    Show(); // gone with its ad; the next one loads
    CHECK_FALSE(provider->IsShowing());
    Pass(0.2);
    CHECK(IsReady());
    CHECK(rewards == 1);
}

TEST_CASE_FIXTURE(Device, "Failed loads are tried again at once a few times, then after a pause")
{
    network->hasAds = false;
    // As a button does that can't be pressed for want of an ad.
    provider->OnAdFailedToLoad.Always(
        [this](IRewardedAd&, const std::string&) { provider->LoadAd(AdType::Rewarded); });
    // Each failure asks for another load through the listener above, and the network fails from
    // within Load. Without a limit on quick retries this would never end.
    provider->LoadAd(AdType::Rewarded);
    Pass(5);
    // The first try and three quick retries.
    CHECK(network->loads["main"] == 4);
    provider->LoadAd(AdType::Rewarded);
    Pass(50);
    // The 4 loads of the main unit and at most one of the backfill: neither another request nor 50
    // more seconds may cut the pause short.
    const int tries = network->loads["main"] + network->loads["backfill"];
    CHECK(tries <= 5); // the backfill had waited for its turn
    network->hasAds = true;
    Pass(12);
    CHECK(IsReady());
}

TEST_CASE_FIXTURE(Device, "Nothing of a provider goes on when another one takes over")
{
    network->hasAds = false;
    provider->LoadAllAds();
    Pass(15); // the backfill has failed in the middle of the pause
    // The runner lives on, so the provider has to stop its own routines when it is destroyed; one
    // left waiting would go on with an object that is gone.
    provider = nullptr;
    const auto loads = network->loads;
    // Longer than the pause after failed loads, so a retry that was left over would show in the
    // counts.
    Pass(70);
    CHECK(network->loads == loads);
}

TEST_CASE_FIXTURE(Device, "The backfill stands in only where there is no other ad")
{
    provider->LoadAllAds();
    Pass(12);
    // Both units hold an ad by now. The main one is shown first, and from here on no new ad comes,
    // so the backfill's is the last one left.
    network->hasAds = false;
    Show();
    network->shown.closed();
    CHECK_FALSE(IsReady()); // the next main ad may come any moment
    Pass(0.2);
    CHECK(IsReady()); // it didn't
    // Just over 45 minutes, after which a loaded ad counts as expired. With no new ads to be had,
    // nothing replaces it.
    Pass(2701);
    CHECK_FALSE(IsReady()); // nobody pays for an ad of yesterday
}

TEST_CASE("A network that serves no ads doesn't hold up the game, and is asked again")
{
    Device device;
    device.network->serves = false;
    // A second provider on the same runner and network. The one in Device was started while the
    // network still served, so the refusal concerns this one alone.
    NetworkAdProvider refused(device.runner, device.network,
                              AdSettings{.units = {{AdType::Rewarded, "main"}}});
    const engine::RoutineHandle starting = device.runner.Start(refused.Initialize());
    device.Pass(0.1);
    // The start has to end even when the network refuses, or whoever waits for it would wait
    // forever.
    CHECK_FALSE(starting.IsRunning());
    refused.LoadAllAds();
    CHECK(device.network->loads.empty());

    device.network->serves = true;
    // Losing and regaining the connection is what makes the provider ask again. It then loads by
    // itself, with no further call to LoadAllAds.
    engine::PretendReachability(false);
    device.Pass(2);
    engine::PretendReachability(true);
    device.Pass(2);
    CHECK(refused.IsReady(AdType::Rewarded));
}
