#pragma once

#include "services/cloud/backend.h"
#include "services/remote_config/local_remote_config.h"

namespace services {

/// Remote values from the game's server. While it doesn't answer, those that it gave last hold; what stands
/// in the device's own file comes before either.
class ServerRemoteConfig final : public IRemoteConfigService {
public:
    /// `keptFile` is where the server's values outlive the run.
    ServerRemoteConfig(Backend& itsServer, std::filesystem::path keptFile, std::filesystem::path ownFile);

    bool IsAvailable() const override { return true; }
    /// Always succeeds: what waits for fresh values mustn't wait for a server that is gone.
    void Fetch(std::function<void(FetchResult)> done) override;
    void Activate() override;
    std::optional<std::string> RemoteValue(std::string_view key) const override;
    void SetDefaults(const std::map<std::string, std::string>&) override {}

private:
    engine::Routine Ask(std::function<void(FetchResult)> done);
    bool Take(const std::string& text);

    Backend& server;
    std::filesystem::path kept;
    LocalRemoteConfig own;
    RemoteTexts fetched;
    RemoteTexts active;
};

} // namespace services
