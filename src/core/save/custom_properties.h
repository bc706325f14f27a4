#pragma once

#include "core/types/hangar_id.h"
#include "engine/base/log.h"
#include "engine/data/json.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace core {

/// How a value is kept among custom properties: a name for its type, which saves hold, and a text. Records
/// join in by naming themselves: static constexpr std::string_view PropertyType = "SkillUpgradeInfoList";
template <class T>
struct PropertyFormat {
    static constexpr std::string_view Name = T::PropertyType;
    static std::string ToText(const T& value) { return engine::ToJson(value); }
    static bool FromText(std::string_view text, T& value) { return engine::FromJson(text, value); }
};

template <class T>
struct PlainPropertyFormat {
    static std::string ToText(const T& value) { return engine::ToJson(value); }
    static bool FromText(std::string_view text, T& value) { return engine::ParseText(text, value); }
};
template <>
struct PropertyFormat<std::int32_t> : PlainPropertyFormat<std::int32_t> {
    static constexpr std::string_view Name = "System.Int32";
};
template <>
struct PropertyFormat<std::int64_t> : PlainPropertyFormat<std::int64_t> {
    static constexpr std::string_view Name = "System.Int64";
};
template <>
struct PropertyFormat<float> : PlainPropertyFormat<float> {
    static constexpr std::string_view Name = "System.Single";
};
template <>
struct PropertyFormat<double> : PlainPropertyFormat<double> {
    static constexpr std::string_view Name = "System.Double";
};
template <>
struct PropertyFormat<bool> {
    static constexpr std::string_view Name = "System.Boolean";
    static std::string ToText(bool value) { return value ? "True" : "False"; }
    static bool FromText(std::string_view text, bool& value)
    {
        value = text == "True";
        return value || text == "False";
    }
};
template <>
struct PropertyFormat<std::string> {
    static constexpr std::string_view Name = "System.String";
    static std::string ToText(const std::string& value) { return value; }
    static bool FromText(std::string_view text, std::string& value)
    {
        value = text;
        return true;
    }
};
template <>
struct PropertyFormat<HangarId> {
    static constexpr std::string_view Name = "HangarId";
    static std::string ToText(const HangarId& value) { return value.ToString(); }
    static bool FromText(std::string_view text, HangarId& value)
    {
        try {
            value = HangarId(text);
            return true;
        } catch (const std::invalid_argument&) {
            return false;
        }
    }
};

/// Values of mixed types by key, kept in the order in which they were first set. Get returns a copy: a change
/// counts once it is Set again.
class CustomProperties {
public:
    template <class T>
    void Set(std::string_view key, const T& value)
    {
        Store(key, std::string(PropertyFormat<T>::Name) + '|' + PropertyFormat<T>::ToText(value));
    }

    /// Nothing when the key is absent; also, with a line in the log, when it holds another type.
    template <class T>
    std::optional<T> Get(std::string_view key) const
    {
        const std::string* stored = Find(key);
        if (!stored) {
            return std::nullopt;
        }
        const std::string_view text = *stored;
        const size_t bar = text.find('|');
        T value{};
        if (bar != text.npos && text.substr(0, bar) == PropertyFormat<T>::Name &&
            PropertyFormat<T>::FromText(text.substr(bar + 1), value)) {
            return value;
        }
        engine::Log::Error("[Save] The property {} is \"{}\", not a {}", key, text, PropertyFormat<T>::Name);
        return std::nullopt;
    }

    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    void Remove(std::string_view key);
    void Clear();

    static void Describe(auto& self, auto& fields)
    {
        fields("customPropKeys", self.keys);
        fields("customPropValues", self.values);
    }
    /// A key without a value, or the other way round, is dropped.
    void AfterRead();

private:
    const std::string* Find(std::string_view key) const;
    void Store(std::string_view key, std::string text);

    std::vector<std::string> keys;
    std::vector<std::string> values;
};

} // namespace core
