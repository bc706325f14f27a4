#include "services/remote_config/server_remote_config.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/file_queue.h"
#include "engine/scene/world.h"

#include <exception>

namespace services {

ServerRemoteConfig::ServerRemoteConfig(Backend& itsServer, std::filesystem::path keptFile,
                                       std::filesystem::path ownFile)
    : server(itsServer), kept(std::move(keptFile)), own(std::move(ownFile))
{
    if (const auto text = engine::ReadFile(kept)) {
        Take(*text);
    }
}

bool ServerRemoteConfig::Take(const std::string& text)
{
    try {
        const engine::JsonDocument answer(text);
        return answer.Root().Find(
            "params", [this](const engine::JsonValue& values) { fetched = ReadRemoteTexts(values); });
    } catch (const std::exception& error) {
        engine::Log::Warning("[Remote config] The server's values can't be read: {}", error.what());
        return false;
    }
}

void ServerRemoteConfig::Fetch(std::function<void(FetchResult)> done)
{
    engine::World::Current().Routines().Start(nullptr, Ask(std::move(done)));
}

engine::Routine ServerRemoteConfig::Ask(std::function<void(FetchResult)> done)
{
    Backend::Answer answer;
    co_await server.Values(answer);
    if (answer.outcome == Backend::Outcome::Done && Take(answer.body)) {
        engine::Files().Write(kept, answer.body);
    }
    own.Fetch([](FetchResult) {});
    done(FetchResult::Success);
}

void ServerRemoteConfig::Activate()
{
    active = fetched;
    own.Activate();
}

std::optional<std::string> ServerRemoteConfig::RemoteValue(std::string_view key) const
{
    if (auto value = own.RemoteValue(key)) {
        return value;
    }
    const auto found = active.find(key);
    return found == active.end() ? std::nullopt : std::optional(found->second);
}

} // namespace services
