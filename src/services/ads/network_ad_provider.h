#pragma once

#include "engine/scene/component.h"
#include "services/ads/ad_network.h"
#include "services/ads/ad_provider.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace services {

/// How ads are kept ready. All times in seconds.
struct AdSettings {
    struct Unit {
        AdType type = AdType::Rewarded;
        std::string id;
        /// Only shown where there is no other.
        bool isBackfill = false;
    };
    std::vector<Unit> units;
    double renewTime = 2700; ///< an older ad isn't shown any more
    double firstBackfillDelay = 10;
    double backfillHold = 5; ///< after another ad, while the next of its kind loads
    int retries = 3;         ///< at once after a failure, for all units together
    double retryPause = 60;  ///< then
};

/// Serves the ads of a network, of which it always keeps some ready.
class NetworkAdProvider final : public IAdProvider, public engine::Trackable {
public:
    NetworkAdProvider(engine::Component& runner, std::shared_ptr<IAdNetwork> network, AdSettings settings);
    ~NetworkAdProvider() override;

    std::string Name() const override { return network->Name(); }
    bool IsShowing() const override { return showing != nullptr; }
    /// Ends also when the network serves no ads; it is asked again when the device comes online.
    engine::Routine Initialize() override;
    void LoadAd(AdType type) override;
    void LoadAllAds() override;
    void ShowAd(const std::string& source, std::function<void()> rewarded, AdType type) override;
    void PruneAllExpiredAds(bool loadAds) override;
    void ShowPrivacySettings() override { network->ShowPrivacySettings(); }
    bool IsReady(AdType type) const override { return FindReady(type) != nullptr; }
    bool IsGDPRUser() const override { return network->HasPrivacySettings(); }

private:
    class Ad;
    /// Holds the one ad of a unit.
    struct Slot {
        AdSettings::Unit unit;
        std::shared_ptr<Ad> ad;
        engine::RoutineHandle loading;
        double heldUntil = 0;
        bool isNew = true;
    };

    void HandleConnection(bool online);
    void Load(Slot& slot);
    engine::Routine KeepLoading(Slot& slot, double delay);
    void HandleFailure(Slot& slot, const std::string& error);
    engine::Routine Pause();
    engine::Routine Release(Slot& slot);
    Slot* FindReady(AdType type) const;
    Slot* Backfill(AdType type) const;
    static bool IsFresh(const Slot& slot);
    void HoldBackfill(const Ad& after);
    std::shared_ptr<Ad> EndShow();

    engine::Component& host;
    std::shared_ptr<IAdNetwork> network;
    AdSettings settings;
    std::vector<std::unique_ptr<Slot>> slots;
    std::shared_ptr<Ad> showing;
    std::shared_ptr<std::optional<bool>> start; // the network's answer, once it has come
    engine::RoutineHandle restarting;
    engine::RoutineHandle pausing;
    engine::RoutineHandle releasing;
    int failures = 0;
    engine::Subscription connection;
};

} // namespace services
