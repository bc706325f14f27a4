#pragma once

#include "engine/data/fields.h"

#include <algorithm>
#include <cstdint>
#include <limits>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

/// Records as JSON. Keys keep their declared order; integers are exact to 64 bits; doubles and floats read
/// back equal, infinity included; enumerations are integers; an unset text is "", an unset list [], never
/// null. A missing or null key keeps the record's default, an unknown one is ignored. A record may have the
/// hooks `void BeforeWrite()` (runs on a copy unless it is const) and `void AfterRead()`; the latter may
/// throw, which makes the document unreadable.
namespace engine {

struct JsonError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class JsonWriter {
public:
    explicit JsonWriter(size_t expectedSize = 0) { text.reserve(expectedSize); }

    void BeginObject() { Begin('{'); }
    void Key(std::string_view name);
    void EndObject() { End('}'); }
    void BeginList() { Begin('['); }
    void EndList() { End(']'); }
    void Null();
    void Bool(bool value);
    void Int(int64_t value);
    void Unsigned(uint64_t value);
    void Float(float value);
    void Double(double value);
    void Text(std::string_view value);

    std::string Take() { return std::move(text); }

private:
    void BeginValue();
    void Begin(char bracket);
    void End(char bracket);
    template <class T>
    void Number(T value);

    std::string text;
    bool needsComma = false;
};

struct JsonNode;

/// One value of a parsed document. It knows its way from the root, so that an error can name the place.
class JsonValue {
public:
    bool IsNull() const;
    bool IsText() const;
    bool IsNumber() const;
    bool IsObject() const;
    bool IsList() const;

    // These throw a JsonError that names the place when the value is of another type or out of range.
    bool Bool() const;
    int64_t Int(int64_t lowest, int64_t highest) const;
    uint64_t Unsigned(uint64_t highest) const;
    float Float() const;
    double Double() const;
    std::string_view Text() const;

    /// Calls visit(JsonValue) for the member of that name, if it is there and isn't null.
    template <class Visit>
    bool Find(std::string_view name, Visit&& visit) const
    {
        const JsonNode* found = FindMember(name);
        if (found) {
            visit(JsonValue(found, this, name));
        }
        return found != nullptr;
    }
    template <class Visit>
    void ForEachElement(Visit&& visit) const
    {
        const auto [first, end] = Children(false);
        size_t i = 0;
        for (const JsonNode* element = first; element != end; element = After(element)) {
            visit(JsonValue(element, this, {}, i++));
        }
    }
    /// Calls visit(name, JsonValue) for each member, in the order of the text.
    template <class Visit>
    void ForEachMember(Visit&& visit) const
    {
        const auto [first, end] = Children(true);
        for (const JsonNode* name = first; name != end; name = After(After(name))) {
            visit(TextOf(name), JsonValue(After(name), this, TextOf(name)));
        }
    }

    [[noreturn]] void Fail(std::string_view what) const;
    /// Calls read(). In a document that is read with its problems, what it throws is one of them, and the
    /// answer is false.
    template <class Read>
    bool Attempt(Read&& read) const
    {
        if (!problems) {
            read();
            return true;
        }
        try {
            read();
            return true;
        } catch (const std::exception& problem) {
            Note(problem);
            return false;
        }
    }

private:
    friend class JsonDocument;
    JsonValue(const JsonNode* value, const JsonValue* above, std::string_view name, size_t position = 0);
    void Note(const std::exception& problem) const;

    template <class T>
    T Number() const;
    template <class T>
    T Within(T lowest, T highest) const;
    const JsonNode* FindMember(std::string_view name) const;
    std::pair<const JsonNode*, const JsonNode*> Children(bool ofObject) const;
    static const JsonNode* After(const JsonNode* child);
    static std::string_view TextOf(const JsonNode* child);
    std::string Path() const;

    const JsonNode* node;
    const JsonValue* parent;
    std::string_view key;
    size_t index;
    int depth;
    std::vector<std::string>* problems;
    mutable const JsonNode* next = nullptr; // where the following field most likely stands
};

class JsonDocument {
public:
    /// Throws a JsonError when the text isn't one whole JSON value.
    explicit JsonDocument(std::string_view text);
    ~JsonDocument();
    JsonValue Root() const;

    /// Where to note what can't be read, in place of giving the document up.
    std::vector<std::string>* problems = nullptr;

private:
    struct State;
    std::unique_ptr<State> state;
};

/// Specialise it for a type whose JSON isn't simply an object of its fields:
/// static void Write(JsonWriter&, const T&) and static void Read(const JsonValue&, T&).
template <class T>
struct JsonFormat;

template <class T>
concept JsonFormatted = requires(JsonWriter& writer, const JsonValue& json, const T& in, T& out) {
    JsonFormat<T>::Write(writer, in);
    JsonFormat<T>::Read(json, out);
};

template <class T>
concept TextMap =
    requires { typename T::mapped_type; } && std::constructible_from<typename T::key_type, std::string>;

template <class T>
concept Sequence = !TextMap<T> && requires(T& list, typename T::value_type element) {
    list.clear();
    list.insert(list.end(), std::move(element));
};

template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};

/// A record that others hold on to is a std::shared_ptr; in the document it looks like any other, also when
/// unset.
template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<std::shared_ptr<T>> : std::true_type {};

template <class T>
T NewElement()
{
    if constexpr (IsShared<T>::value) {
        return std::make_shared<typename T::element_type>();
    } else {
        return T{};
    }
}

template <class T>
void WriteJson(JsonWriter& writer, const T& value)
{
    if constexpr (JsonFormatted<T>) {
        JsonFormat<T>::Write(writer, value);
    } else if constexpr (IsShared<T>::value) {
        WriteJson(writer, value ? *value : typename T::element_type{});
    } else if constexpr (std::is_same_v<T, bool>) {
        writer.Bool(value);
    } else if constexpr (std::is_enum_v<T>) {
        WriteJson(writer, static_cast<std::underlying_type_t<T>>(value));
    } else if constexpr (std::is_same_v<T, float>) {
        writer.Float(value);
    } else if constexpr (std::is_floating_point_v<T>) {
        writer.Double(value);
    } else if constexpr (std::signed_integral<T>) {
        writer.Int(value);
    } else if constexpr (std::unsigned_integral<T>) {
        writer.Unsigned(value);
    } else if constexpr (std::convertible_to<const T&, std::string_view>) {
        writer.Text(value);
    } else if constexpr (Described<const T>) {
        auto write = [&writer](const T& record) {
            writer.BeginObject();
            ForEachField(record, [&writer](std::string_view name, const auto& field) {
                if constexpr (IsOptional<std::remove_cvref_t<decltype(field)>>::value) {
                    if (field) {
                        writer.Key(name);
                        WriteJson(writer, *field);
                    }
                } else {
                    writer.Key(name);
                    WriteJson(writer, field);
                }
            });
            writer.EndObject();
        };
        if constexpr (requires { value.BeforeWrite(); }) {
            value.BeforeWrite();
            write(value);
        } else if constexpr (requires(T& copy) { copy.BeforeWrite(); }) {
            T copy = value;
            copy.BeforeWrite();
            write(copy);
        } else {
            write(value);
        }
    } else if constexpr (TextMap<T>) {
        writer.BeginObject();
        for (const auto& [key, entry] : value) {
            writer.Key(key);
            WriteJson(writer, entry);
        }
        writer.EndObject();
    } else {
        static_assert(Sequence<T>,
                      "this type has no JSON form: describe its fields or specialise JsonFormat");
        writer.BeginList();
        for (const auto& element : value) {
            WriteJson<typename T::value_type>(writer, element);
        }
        writer.EndList();
    }
}

template <class T>
void ReadJson(const JsonValue& json, T& value)
{
    if constexpr (JsonFormatted<T>) {
        JsonFormat<T>::Read(json, value);
    } else if constexpr (IsOptional<T>::value) {
        typename T::value_type present{};
        ReadJson(json, present);
        value = std::move(present);
    } else if constexpr (IsShared<T>::value) {
        if (!value) {
            value = NewElement<T>();
        }
        ReadJson(json, *value);
    } else if constexpr (std::is_same_v<T, bool>) {
        value = json.Bool();
    } else if constexpr (std::is_enum_v<T>) {
        std::underlying_type_t<T> number{};
        ReadJson(json, number);
        value = static_cast<T>(number);
    } else if constexpr (std::is_same_v<T, float>) {
        value = json.Float();
    } else if constexpr (std::is_floating_point_v<T>) {
        value = json.Double();
    } else if constexpr (std::signed_integral<T>) {
        value = static_cast<T>(json.Int(std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
    } else if constexpr (std::unsigned_integral<T>) {
        value = static_cast<T>(json.Unsigned(std::numeric_limits<T>::max()));
    } else if constexpr (std::is_same_v<T, std::string>) {
        value = json.Text();
    } else if constexpr (Described<T>) {
        if (!json.IsObject()) {
            json.Fail("expected an object");
        }
        ForEachField(value, [&json](std::string_view name, auto& field) {
            json.Find(name, [&field](const JsonValue& member) {
                member.Attempt([&] { ReadJson(member, field); });
            });
        });
        if constexpr (requires { value.AfterRead(); }) {
            value.AfterRead();
        }
    } else if constexpr (TextMap<T>) {
        value.clear();
        json.ForEachMember([&value](std::string_view name, const JsonValue& member) {
            auto entry = NewElement<typename T::mapped_type>();
            if (!member.IsNull()) {
                ReadJson(member, entry);
            }
            value.insert_or_assign(typename T::key_type(name), std::move(entry));
        });
    } else {
        static_assert(Sequence<T>,
                      "this type has no JSON form: describe its fields or specialise JsonFormat");
        value.clear();
        json.ForEachElement([&value](const JsonValue& member) {
            auto element = NewElement<typename T::value_type>();
            if (member.IsNull() || member.Attempt([&] { ReadJson(member, element); })) {
                value.insert(value.end(), std::move(element));
            }
        });
    }
}

template <class T>
std::string ToJson(const T& value)
{
    // The next record of a kind is about as long as the last, and growing a long text costs more than writing
    // it.
    static thread_local size_t longest = 0;
    JsonWriter writer(longest);
    WriteJson(writer, value);
    std::string text = writer.Take();
    longest = std::max(longest, text.size() + text.size() / 8);
    return text;
}

/// Reads a document from outside. False when it is unreadable; `value` then stays as it was, and `error` says
/// why. With `problems` it isn't given up for single values: fields that can't be read keep their defaults,
/// such elements are left out, whole numbers stop at the end of their type, and each is noted.
template <class T>
bool FromJson(std::string_view text, T& value, std::string* error = nullptr,
              std::vector<std::string>* problems = nullptr)
{
    try {
        T fresh{};
        JsonDocument document(text);
        document.problems = problems;
        ReadJson(document.Root(), fresh);
        value = std::move(fresh);
        return true;
    } catch (const std::exception& problem) {
        if (error) {
            *error = problem.what();
        }
        return false;
    }
}

/// A copy that shares nothing with the original, not even the records that it holds by pointer.
template <class T>
T Clone(const T& record)
{
    T copy{};
    const JsonDocument document(ToJson(record));
    ReadJson(document.Root(), copy);
    return copy;
}

/// The same document, indented for people to read.
std::string IndentJson(std::string_view json);

} // namespace engine
