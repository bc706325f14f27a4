#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "services/remote_config/remote_config_object.h"
#include "services/remote_config/remote_values.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace services {

/// The service that keeps the remote values. What it has fetched outlives the run.
class IRemoteConfigService {
public:
    enum class FetchResult { Success, Failure, Throttled };

    virtual ~IRemoteConfigService() = default;
    virtual bool IsAvailable() const = 0;
    /// Calls back on the main thread.
    virtual void Fetch(std::function<void(FetchResult)> done) = 0;
    /// From now on the values fetched last count.
    virtual void Activate() = 0;
    virtual std::optional<std::string> RemoteValue(std::string_view key) const = 0;
    virtual void SetDefaults(const std::map<std::string, std::string>& defaults) = 0;
};

/// Brings the remote values into the game: first those that an earlier run fetched, then fresh ones, as soon
/// as the device is online.
class RemoteConfigManager final : public engine::Component {
public:
    /// `usual` holds where the service has nothing to say.
    void Setup(std::unique_ptr<IRemoteConfigService> itsService, std::function<bool()> isOnline,
               RemoteTexts usual = {});

    void OnDestroy() override { RemoteConfigObjectBase::EndRun(); }

    /// Does nothing while an earlier call is still at it.
    void FetchRemoteConfig();
    /// Now, and again every hour.
    void KeepFetching();
    /// Whether fresh values have arrived since the game was started.
    bool FetchSuccessfulDuringThisSession() const { return fetched; }

    /// Every value has taken its new text.
    engine::Event<> OnFetchApplied;

private:
    engine::Routine Cycle();
    engine::Routine FetchEveryHour();
    void ActivateFetched();
    std::optional<std::string> ValueOf(std::string_view key) const;

    std::unique_ptr<IRemoteConfigService> service;
    RemoteTexts usualValues;
    std::function<bool()> isConnected;
    engine::RoutineHandle cycle;
    bool fetched = false;
};

} // namespace services
