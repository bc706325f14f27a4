#include "services/remote_config/local_remote_config.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"

#include <exception>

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
    try {
        const auto text = engine::ReadFile(source);
        fetched = text ? ReadRemoteTexts(engine::JsonDocument(*text).Root()) : RemoteTexts();
        return true;
    } catch (const std::exception& error) {
        engine::Log::Error("[Remote config] {}: {}", source.string(), error.what());
        return false;
    }
}

} // namespace services
