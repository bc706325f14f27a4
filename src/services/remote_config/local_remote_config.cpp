#include "services/remote_config/local_remote_config.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"

namespace services {

LocalRemoteConfig::LocalRemoteConfig(std::filesystem::path itsSource) : source(std::move(itsSource))
{
    Read();
}

void LocalRemoteConfig::Fetch(std::function<void(FetchResult)> done)
{
    done(Read() ? FetchResult::Success : FetchResult::Failure);
}

std::optional<std::string> LocalRemoteConfig::RemoteValue(std::string_view key) const
{
    const auto found = active.find(key);
    return found == active.end() ? std::nullopt : std::optional(found->second);
}

bool LocalRemoteConfig::Read()
{
    const auto text = engine::ReadFile(source);
    std::string problem;
    if (!text) {
        fetched.clear();
    } else if (!engine::FromJson(*text, fetched, &problem)) {
        engine::Log::Error("[Remote config] {}: {}", source.string(), problem);
        return false;
    }
    return true;
}

} // namespace services
