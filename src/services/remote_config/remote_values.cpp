#include "services/remote_config/remote_values.h"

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

RemoteTexts ReadRemoteTexts(const engine::JsonValue& values)
{
    RemoteTexts found;
    values.ForEachMember([&found](std::string_view key, const engine::JsonValue& value) {
        found.emplace(key, TextOf(value));
    });
    return found;
}

} // namespace services
