#include "services/remote_config/remote_config_manager.h"

#include "engine/base/log.h"

namespace services {

using engine::Log;
using FetchResult = IRemoteConfigService::FetchResult;

namespace {

constexpr engine::RealSeconds RetryDelay{5};
constexpr engine::RealSeconds Hour{3600};

} // namespace

void RemoteConfigManager::Setup(std::unique_ptr<IRemoteConfigService> itsService,
                                std::function<bool()> isOnline, RemoteTexts usual)
{
    service = std::move(itsService);
    isConnected = std::move(isOnline);
    usualValues = std::move(usual);
}

void RemoteConfigManager::FetchRemoteConfig()
{
    if (!service || !service->IsAvailable()) {
        Log::Error("[Remote config] Disabled: the back end isn't available.");
    } else if (!cycle.IsRunning()) {
        cycle = Start(Cycle());
    }
}

void RemoteConfigManager::KeepFetching()
{
    Start(FetchEveryHour());
}

engine::Routine RemoteConfigManager::FetchEveryHour()
{
    for (;; co_await Hour) {
        FetchRemoteConfig();
    }
}

engine::Routine RemoteConfigManager::Cycle()
{
    ActivateFetched();
    std::map<std::string, std::string> defaults;
    for (const RemoteConfigObjectBase* value : RemoteConfigObjectBase::All()) {
        defaults.emplace(value->Key(), value->DefaultText());
    }
    service->SetDefaults(defaults);

    for (;; co_await RetryDelay) {
        if (!isConnected()) {
            continue;
        }
        Log::Info("[Remote config] Fetching...");
        // Shared, because the answer may come when this routine is gone.
        const auto answer = std::make_shared<std::optional<FetchResult>>();
        service->Fetch([answer](FetchResult result) { *answer = result; });
        co_await engine::Until{[answer] { return answer->has_value(); }};
        if (*answer == FetchResult::Success) {
            fetched = true;
            ActivateFetched();
            Log::Info("[Remote config] Applied.");
            co_return;
        }
        if (*answer == FetchResult::Throttled && isConnected()) {
            Log::Error("[Remote config] The back end wants fewer requests; the next try is in an hour.");
            co_return;
        }
    }
}

void RemoteConfigManager::ActivateFetched()
{
    service->Activate();
    RemoteConfigObjectBase::RefreshAll([this](std::string_view key) { return ValueOf(key); });
    OnFetchApplied.Raise();
}

std::optional<std::string> RemoteConfigManager::ValueOf(std::string_view key) const
{
    if (auto value = service->RemoteValue(key)) {
        return value;
    }
    const auto usual = usualValues.find(key);
    return usual == usualValues.end() ? std::nullopt : std::optional(usual->second);
}

} // namespace services
