#pragma once

#include "services/remote_config/remote_config_manager.h"
#include "services/remote_config/remote_values.h"

#include <filesystem>

namespace services {

/// Remote values from a file on this device, {"key": value, …}: changed there, they reach the game as they
/// would from a back end. Without the file there are none.
class LocalRemoteConfig final : public IRemoteConfigService {
public:
    explicit LocalRemoteConfig(std::filesystem::path source);

    bool IsAvailable() const override { return true; }
    void Fetch(std::function<void(FetchResult)> done) override;
    void Activate() override { active = fetched; }
    std::optional<std::string> RemoteValue(std::string_view key) const override;
    void SetDefaults(const std::map<std::string, std::string>&) override {}

private:
    bool Read();

    std::filesystem::path source;
    RemoteTexts fetched;
    RemoteTexts active;
};

} // namespace services
