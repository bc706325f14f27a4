#pragma once

#include "engine/base/date_time.h"
#include "engine/data/json.h"

namespace engine {

/// A date is stored as one whole number, see DateTime::ToBinary.
template <>
struct JsonFormat<DateTime> {
    static void Write(JsonWriter& writer, const DateTime& date) { writer.Int(date.ToBinary()); }
    static void Read(const JsonValue& json, DateTime& date)
    {
        using Limits = std::numeric_limits<int64_t>;
        date = DateTime::FromBinary(json.Int(Limits::min(), Limits::max()));
    }
};

/// The same inside an object of its own, {"value":…}, as some records have it.
struct SerializableDateTime : DateTime {
    constexpr SerializableDateTime() = default;
    constexpr SerializableDateTime(DateTime date) : DateTime(date) {}
};

template <>
struct JsonFormat<SerializableDateTime> {
    static void Write(JsonWriter& writer, const SerializableDateTime& date)
    {
        writer.BeginObject();
        writer.Key("value");
        WriteJson<DateTime>(writer, date);
        writer.EndObject();
    }
    static void Read(const JsonValue& json, SerializableDateTime& date)
    {
        json.Find("value", [&date](const JsonValue& value) { ReadJson<DateTime>(value, date); });
    }
};

} // namespace engine
