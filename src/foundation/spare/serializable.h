#pragma once

#include "engine/data/date_json.h"
#include "engine/data/json.h"

#include <algorithm>
#include <map>
#include <vector>

namespace foundation {

using engine::SerializableDateTime;

/// A dictionary that is stored as two lists, {"keys": […], "values": […]}, so that its keys may be of any
/// type.
template <class TKey, class TValue>
struct SerializableDictionary : std::map<TKey, TValue> {
    using std::map<TKey, TValue>::map;
};

} // namespace foundation

namespace engine {

template <class TKey, class TValue>
struct JsonFormat<foundation::SerializableDictionary<TKey, TValue>> {
    using Dictionary = foundation::SerializableDictionary<TKey, TValue>;

    static void Write(JsonWriter& writer, const Dictionary& dictionary)
    {
        std::vector<TKey> keys;
        std::vector<TValue> values;
        for (const auto& [key, value] : dictionary) {
            keys.push_back(key);
            values.push_back(value);
        }
        writer.BeginObject();
        writer.Key("keys");
        WriteJson(writer, keys);
        writer.Key("values");
        WriteJson(writer, values);
        writer.EndObject();
    }
    /// Takes the pairs that are complete; of equal keys the last one.
    static void Read(const JsonValue& json, Dictionary& dictionary)
    {
        std::vector<TKey> keys;
        std::vector<TValue> values;
        json.Find("keys", [&keys](const JsonValue& list) { ReadJson(list, keys); });
        json.Find("values", [&values](const JsonValue& list) { ReadJson(list, values); });
        dictionary.clear();
        for (std::size_t i = 0; i < std::min(keys.size(), values.size()); ++i) {
            dictionary.insert_or_assign(keys[i], values[i]);
        }
    }
};

} // namespace engine
