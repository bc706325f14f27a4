#include "services/remote_config/local_remote_config.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"

#include <exception>

namespace services {

namespace {

void Copy(const engine::JsonValue& from, engine::JsonWriter& to)
{
    if (from.IsNull()) {
        to.Null();
    } else if (from.IsText()) {
        to.Text(from.Text());
    } else if (from.IsNumber()) {
        to.Double(from.Double());
    } else if (from.IsObject()) {
        to.BeginObject();
        from.ForEachMember([&to](std::string_view name, const engine::JsonValue& member) {
            to.Key(name);
            Copy(member, to);
        });
        to.EndObject();
    } else if (from.IsList()) {
        to.BeginList();
        from.ForEachElement([&to](const engine::JsonValue& element) { Copy(element, to); });
        to.EndList();
    } else {
        to.Bool(from.Bool());
    }
}

std::string TextOf(const engine::JsonValue& value)
{
    if (value.IsText()) {
        return std::string(value.Text());
    }
    engine::JsonWriter text;
    Copy(value, text);
    return text.Take();
}

} // namespace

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
        Values found;
        if (const auto text = engine::ReadFile(source)) {
            engine::JsonDocument(*text).Root().ForEachMember(
                [&found](std::string_view key, const engine::JsonValue& value) {
                    found.emplace(key, TextOf(value));
                });
        }
        fetched = std::move(found);
        return true;
    } catch (const std::exception& error) {
        engine::Log::Error("[Remote config] {}: {}", source.string(), error.what());
        return false;
    }
}

} // namespace services
