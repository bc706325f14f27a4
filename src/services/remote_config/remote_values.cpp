#include "services/remote_config/remote_values.h"

#include "engine/data/assets.h"

#include <cmath>
#include <cstdint>
#include <stdexcept>

namespace services {

namespace {

/// Who asks for a whole number can't read 3e+05.
void CopyNumber(double number, engine::JsonWriter& to)
{
    constexpr double exact = 1LL << 53;
    if (std::abs(number) <= exact && std::trunc(number) == number) {
        to.Int(static_cast<int64_t>(number));
    } else {
        to.Double(number);
    }
}

void Copy(const engine::JsonValue& from, engine::JsonWriter& to)
{
    if (from.IsNull()) {
        to.Null();
    } else if (from.IsText()) {
        to.Text(from.Text());
    } else if (from.IsNumber()) {
        CopyNumber(from.Double(), to);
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

RemoteTexts ReadShippedValues()
{
    const auto text = engine::ReadAsset("databases/RemoteValues.json");
    if (!text) {
        throw std::runtime_error("the remote values that ship with the game are missing");
    }
    return ReadRemoteTexts(engine::JsonDocument(*text).Root());
}

} // namespace services
