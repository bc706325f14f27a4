#include "services/ads/network_ad_provider.h"

#include "core/by_type.h"
#include "engine/base/log.h"
#include "engine/scene/now.h"
#include "foundation/net/connection_verifier.h"

#include <algorithm>
#include <utility>

namespace services {

namespace {

bool IsOnline()
{
    const auto* verifier = core::Find<foundation::ConnectionVerifier>();
    return !verifier || verifier->HasConnection();
}

} // namespace

class NetworkAdProvider::Ad final : public IRewardedAd {
public:
    Ad(const AdSettings::Unit& from, double renewTime) : unit(from), lifetime(renewTime) {}

    AdType Type() const override { return unit.type; }
    const std::string& Source() const override { return source; }
    bool Expired() const override { return served && engine::RealNow() - loadTime > lifetime; }
    bool Loaded() const override { return served != nullptr; }
    std::string MediationAdapterClassName() const override { return served ? served->Server() : "none yet"; }
    void ApplyReward() override
    {
        if (const auto give = std::exchange(reward, {})) {
            give();
        }
    }

    const AdSettings::Unit unit;
    const double lifetime;
    std::unique_ptr<IAdNetwork::Ad> served;
    double loadTime = 0;
    std::string source;
    std::function<void()> reward;
};

NetworkAdProvider::NetworkAdProvider(engine::Component& runner, std::shared_ptr<IAdNetwork> itsNetwork,
                                     AdSettings itsSettings)
    : host(runner), network(std::move(itsNetwork)), settings(std::move(itsSettings))
{
    for (const AdSettings::Unit& unit : settings.units) {
        slots.push_back(std::make_unique<Slot>(Slot{.unit = unit, .ad = {}, .loading = {}}));
    }
    if (auto* verifier = core::Find<foundation::ConnectionVerifier>()) {
        connection =
            verifier->OnConnectionStatusChanged.Subscribe([this](bool online) { HandleConnection(online); });
    }
}

NetworkAdProvider::~NetworkAdProvider()
{
    for (engine::RoutineHandle* running : {&restarting, &pausing, &releasing}) {
        running->Stop();
    }
    for (const auto& slot : slots) {
        slot->loading.Stop();
    }
}

engine::Routine NetworkAdProvider::Initialize()
{
    if (!start || *start == false) {
        start = std::make_shared<std::optional<bool>>();
        network->Start([answer = start](bool servesAds) { *answer = servesAds; });
    }
    const auto answer = start;
    if (!answer->has_value()) {
        co_await engine::Until{[answer] { return answer->has_value(); }};
    }
    if (!**answer) {
        engine::Log::Info("[{}] There are no ads for now", Name());
    }
}

void NetworkAdProvider::HandleConnection(bool online)
{
    if (!online) {
        return;
    }
    failures = 0;
    pausing.Stop();
    restarting.Stop();
    restarting = host.Start([this]() -> engine::Routine {
        co_await Initialize();
        LoadAllAds();
    });
}

void NetworkAdProvider::LoadAd(AdType type)
{
    for (const auto& slot : slots) {
        if (slot->unit.type == type) {
            Load(*slot);
        }
    }
}

void NetworkAdProvider::LoadAllAds()
{
    for (const auto& slot : slots) {
        Load(*slot);
    }
}

void NetworkAdProvider::Load(Slot& slot)
{
    const bool serves = start && start->value_or(false);
    if (!serves || !IsOnline() || pausing || slot.loading || IsFresh(slot)) {
        return;
    }
    const bool waits = std::exchange(slot.isNew, false) && slot.unit.isBackfill;
    slot.loading = host.Start(KeepLoading(slot, waits ? settings.firstBackfillDelay : 0));
}

engine::Routine NetworkAdProvider::KeepLoading(Slot& slot, double delay)
{
    if (delay > 0) {
        co_await engine::RealSeconds{delay};
    }
    struct Answer {
        bool isThere = false;
        std::unique_ptr<IAdNetwork::Ad> ad;
        std::string error;
    };
    const auto answer = std::make_shared<Answer>();
    network->Load(slot.unit.id, [answer](std::unique_ptr<IAdNetwork::Ad> ad, const std::string& error) {
        *answer = {true, std::move(ad), error};
    });
    // In a later frame in any case: who hears of a failure asks for the next ad at once.
    co_await engine::Until{[answer] { return answer->isThere; }};
    slot.loading = {};
    slot.ad = std::make_shared<Ad>(slot.unit, settings.renewTime);
    if (answer->ad) {
        failures = 0;
        slot.ad->served = std::move(answer->ad);
        slot.ad->loadTime = engine::RealNow();
        OnAdLoaded(*std::shared_ptr(slot.ad));
    } else {
        HandleFailure(slot, answer->error);
    }
}

void NetworkAdProvider::HandleFailure(Slot& slot, const std::string& error)
{
    const std::shared_ptr<Ad> failed = std::move(slot.ad);
    if (Slot* other = Backfill(slot.unit.type); other && !slot.unit.isBackfill) {
        other->heldUntil = 0;
    }
    if (!pausing) { // else it was on its way when the pause began
        if (++failures > settings.retries) {
            pausing = host.Start(Pause());
        } else {
            Load(slot);
        }
    }
    OnAdFailedToLoad(*failed, error);
}

engine::Routine NetworkAdProvider::Pause()
{
    co_await engine::RealSeconds{settings.retryPause};
    failures = 0;
    pausing = {};
    LoadAllAds();
}

void NetworkAdProvider::ShowAd(const std::string& source, std::function<void()> rewarded, AdType type)
{
    Slot* slot = FindReady(type);
    if (!slot) {
        engine::Log::Error("[{}] There is no ad to show", Name());
        LoadAd(type);
        return;
    }
    showing = std::move(slot->ad);
    showing->source = source;
    showing->reward = std::move(rewarded);
    // A network may tell more than once, or too late.
    const auto when = [self = engine::Ref(this), ad = std::weak_ptr(showing)](auto then) {
        return [=](const auto&... news) {
            if (const auto shown = ad.lock(); self && shown && self->showing == shown) {
                then(*self, shown, news...);
            }
        };
    };
    using Shown = std::shared_ptr<Ad>;
    showing->served->Show({
        .opened = when([](NetworkAdProvider& its, const Shown& ad) { its.OnAdOpening(*ad); }),
        .earned = when([](NetworkAdProvider& its, const Shown& ad) { its.OnUserEarnedReward(*ad); }),
        .closed = when([](NetworkAdProvider& its, const Shown& ad) {
            its.HoldBackfill(*ad);
            its.OnAdClosed(*its.EndShow());
        }),
        .failed = when([](NetworkAdProvider& its, const Shown&, const std::string& error) {
            its.OnAdFailedToShow(*its.EndShow(), error);
        }),
        .paid = when([](NetworkAdProvider& its, const Shown& ad, double value, const std::string& currency) {
            its.OnAdPaid(*ad, {.adUnitId = ad->unit.id,
                               .currencyCode = currency,
                               .value = value,
                               .adapterName = ad->MediationAdapterClassName(),
                               .placementName = ad->source,
                               .adType = "Rewarded"});
        }),
    });
}

void NetworkAdProvider::HoldBackfill(const Ad& after)
{
    Slot* other = Backfill(after.Type());
    if (other && !after.unit.isBackfill) {
        other->heldUntil = engine::RealNow() + settings.backfillHold;
        releasing.Stop();
        releasing = host.Start(Release(*other));
    }
}

std::shared_ptr<NetworkAdProvider::Ad> NetworkAdProvider::EndShow()
{
    std::shared_ptr<Ad> ended = std::move(showing);
    showing = nullptr;
    LoadAd(ended->Type());
    return ended;
}

engine::Routine NetworkAdProvider::Release(Slot& slot)
{
    co_await engine::RealSeconds{settings.backfillHold};
    if (const auto ad = slot.ad) {
        OnAdLoaded(*ad);
    }
}

void NetworkAdProvider::PruneAllExpiredAds(bool loadAds)
{
    for (const auto& slot : slots) {
        if (!IsFresh(*slot)) {
            slot->ad = nullptr;
        }
    }
    if (loadAds) {
        LoadAllAds();
    }
}

bool NetworkAdProvider::IsFresh(const Slot& slot)
{
    return slot.ad && !slot.ad->Expired();
}

NetworkAdProvider::Slot* NetworkAdProvider::FindReady(AdType type) const
{
    Slot* found = nullptr;
    for (const auto& slot : slots) {
        if (slot->unit.type == type && IsFresh(*slot) && engine::RealNow() >= slot->heldUntil &&
            (!found || found->unit.isBackfill)) {
            found = slot.get();
        }
    }
    return found;
}

NetworkAdProvider::Slot* NetworkAdProvider::Backfill(AdType type) const
{
    const auto found = std::ranges::find_if(
        slots, [type](const auto& slot) { return slot->unit.type == type && slot->unit.isBackfill; });
    return found == slots.end() ? nullptr : found->get();
}

} // namespace services
