/*
 * Turns vectors, colours, rotations, maps, versions, numbers and whole records into JSON and back.
 * Each converter pairs a static Write with a static Read, and Read replaces the old value whole,
 * so nothing of it survives where the JSON is silent. QuaternionConverter leans on VectorConverter
 * for its parts and angles, and CamelCaseConverter calls itself for records within records.
 */
#pragma once

#include "engine/base/colour.h"
#include "engine/data/json.h"
#include "foundation/number/number.h"
#include "foundation/version/semantic_version.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/trigonometric.hpp>
#include <glm/vec3.hpp>

#include <cctype>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// Objects with named members, as other programs write these values. To give a type of a record this form:
///
///     template <> struct engine::JsonFormat<glm::vec2> : foundation::VectorConverter {};
namespace foundation {

/// {"x":1,"y":2}, with z and w where there are any.
struct VectorConverter {
    template <glm::length_t Size, class T>
    static void Write(engine::JsonWriter& writer, const glm::vec<Size, T>& vector)
    {
        writer.BeginObject();
        for (glm::length_t i = 0; i < Size; ++i) {
            writer.Key(Name(i));
            engine::WriteJson(writer, vector[i]);
        }
        writer.EndObject();
    }
    template <glm::length_t Size, class T>
    static void Read(const engine::JsonValue& json, glm::vec<Size, T>& vector)
    {
        vector = {};
        // With null the loop doesn't start, and the vector stays at zero.
        for (glm::length_t i = 0; i < Size && !json.IsNull(); ++i) {
            json.Find(Name(i), [&](const engine::JsonValue& member) { engine::ReadJson(member, vector[i]); });
        }
    }

private:
    static std::string_view Name(glm::length_t i)
    {
        return std::string_view("xyzw").substr(static_cast<std::size_t>(i), 1);
    }
};

/// {"a":1,"r":0,"g":0.5,"b":1}
struct ColorConverter {
    static void Write(engine::JsonWriter& writer, const engine::Colour& colour)
    {
        WriteJson(writer, Members{colour});
    }
    static void Read(const engine::JsonValue& json, engine::Colour& colour)
    {
        // Starts from zero in all four channels, so null gives a colour whose alpha is 0 too.
        Members members{{0, 0, 0, 0}};
        if (!json.IsNull()) {
            engine::ReadJson(json, members);
        }
        colour = members.colour;
    }

private:
    // Gives the colour its member names and their order, alpha first, through Describe. Both
    // directions use it, so they can't drift apart.
    struct Members {
        engine::Colour colour;

        static void Describe(auto& self, auto& fields)
        {
            fields("a", self.colour.a);
            fields("r", self.colour.r);
            fields("g", self.colour.g);
            fields("b", self.colour.b);
        }
    };
};

/// {"w":1,"x":0,"y":0,"z":0,"eulerAngles":{"x":0,"y":0,"z":0}}. The angles are degrees from 0 to 360 and
/// count where they are given.
struct QuaternionConverter {
    static void Write(engine::JsonWriter& writer, const glm::quat& rotation)
    {
        writer.BeginObject();
        writer.Key("w");
        writer.Float(rotation.w);
        writer.Key("x");
        writer.Float(rotation.x);
        writer.Key("y");
        writer.Float(rotation.y);
        writer.Key("z");
        writer.Float(rotation.z);
        writer.Key("eulerAngles");
        const glm::vec3 angles = glm::degrees(glm::eulerAngles(rotation));
        // Adds 360 to the negative angles only: the comparison yields 1 or 0 for each axis, so -90
        // becomes 270 and 45 stays.
        VectorConverter::Write(writer, angles + glm::vec3(glm::lessThan(angles, glm::vec3(0))) * 360.0f);
        writer.EndObject();
    }
    static void Read(const engine::JsonValue& json, glm::quat& rotation)
    {
        glm::vec4 parts(0);
        // The vector serves to read x, y, z and w by name; the quaternion's constructor then wants
        // w first.
        VectorConverter::Read(json, parts);
        rotation = glm::quat(parts.w, parts.x, parts.y, parts.z);
        // Has to come after the parts, because the angles overwrite what those gave. An angle that
        // is left out counts as 0: {"y":90} is a quarter turn around y.
        json.Find("eulerAngles", [&rotation](const engine::JsonValue& member) {
            glm::vec3 angles(0);
            VectorConverter::Read(member, angles);
            rotation = glm::quat(glm::radians(angles));
        });
    }
};

/// [{"key":1,"value":"a"}], for keys that are no texts.
struct DictionaryConverter {
    template <class Map>
    static void Write(engine::JsonWriter& writer, const Map& map)
    {
        writer.BeginList();
        for (const auto& [key, value] : map) {
            writer.BeginObject();
            writer.Key("key");
            engine::WriteJson(writer, key);
            writer.Key("value");
            engine::WriteJson(writer, value);
            writer.EndObject();
        }
        writer.EndList();
    }
    template <class Map>
    static void Read(const engine::JsonValue& json, Map& map)
    {
        map.clear();
        // Key and value start from their defaults in case an entry lacks one. When a key comes
        // twice, the later entry wins: 1 with "a" and then 1 with "b" leaves "b".
        json.ForEachElement([&map](const engine::JsonValue& entry) {
            typename Map::key_type key{};
            typename Map::mapped_type value{};
            entry.Find("key", [&key](const engine::JsonValue& member) { engine::ReadJson(member, key); });
            entry.Find("value",
                       [&value](const engine::JsonValue& member) { engine::ReadJson(member, value); });
            map.insert_or_assign(std::move(key), std::move(value));
        });
    }
};

// Describe visits height before width, unlike the order of declaration, which matters to code that
// goes by position.
struct Resolution {
    int width = 0;
    int height = 0;
    int refreshRate = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("height", self.height);
        fields("width", self.width);
        fields("refreshRate", self.refreshRate);
    }
};

/// "1.48.0"
struct SemanticVersionConverter {
    static void Write(engine::JsonWriter& writer, const SemanticVersion& version)
    {
        writer.Text(version.ToString());
    }
    static void Read(const engine::JsonValue& json, SemanticVersion& version)
    {
        version = json.IsNull() ? SemanticVersion() : SemanticVersion(json.Text());
    }
};

/// "1.5E+3"
struct NumberConverter {
    static void Write(engine::JsonWriter& writer, const Number& number)
    {
        writer.Text(number.ToScientificString());
    }
    static void Read(const engine::JsonValue& json, Number& number)
    {
        // Takes a plain JSON number as well as the text that Write produces, so 1500 and "1.5E+3"
        // mean the same. Null is zero.
        number = json.IsNull()     ? Number::Zero
                 : json.IsNumber() ? Number(json.Double())
                                   : Number::Parse(json.Text());
    }
};

/// Records whose members are named like "startDate", whatever their fields are called. What a new record
/// holds anyway is left out.
struct CamelCaseConverter {
    template <engine::Described Record>
    static void Write(engine::JsonWriter& writer, const Record& record)
    {
        // Compares fields by their JSON text with those of a new record, so the field types need
        // no comparison of their own.
        const Record fresh{};
        std::vector<std::string> usual;
        engine::ForEachField(fresh,
                             [&usual](std::string_view, const auto& field) { usual.push_back(Text(field)); });
        auto next = usual.begin();
        writer.BeginObject();
        engine::ForEachField(record, [&](std::string_view name, const auto& field) {
            // The iterator has to move on for each field, written or not, to stay level with the
            // texts gathered above in the same field order.
            if (Text(field) != *next++) {
                writer.Key(Name(name));
                WriteField(writer, field);
            }
        });
        writer.EndObject();
    }
    template <engine::Described Record>
    static void Read(const engine::JsonValue& json, Record& record)
    {
        // Brings back the defaults that Write left out. If a default in a record changes, JSON
        // written earlier without that member reads as the new default.
        record = {};
        engine::ForEachField(record, [&json](std::string_view name, auto& field) {
            json.Find(Name(name), [&field](const engine::JsonValue& member) {
                // Nested records come back here so that their members get the same naming; other
                // fields use the engine's format.
                if constexpr (engine::Described<std::remove_cvref_t<decltype(field)>>) {
                    Read(member, field);
                } else {
                    engine::ReadJson(member, field);
                }
            });
        });
    }

private:
    static std::string Name(std::string_view field)
    {
        std::string name(field);
        // A word of capitals, such as in "IDList", is one word: "idList".
        for (std::size_t i = 0; i < name.size() && std::isupper(name[i]); ++i) {
            if (i == 0 || i + 1 == name.size() || !std::islower(name[i + 1])) {
                name[i] = static_cast<char>(std::tolower(name[i]));
            } else {
                break;
            }
        }
        return name;
    }
    // Serves both the output and the comparison in Write, so that the compared text has the form
    // that would be written.
    static void WriteField(engine::JsonWriter& writer, const auto& field)
    {
        if constexpr (engine::Described<std::remove_cvref_t<decltype(field)>>) {
            Write(writer, field);
        } else {
            engine::WriteJson(writer, field);
        }
    }
    static std::string Text(const auto& field)
    {
        engine::JsonWriter writer;
        WriteField(writer, field);
        return writer.Take();
    }
};

} // namespace foundation
