#include "engine/data/json.h"

#include <fmt/format.h>
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <charconv>
#include <cmath>

namespace engine {

namespace {

using Buffer = rapidjson::StringBuffer;
using Writer = rapidjson::Writer<Buffer, rapidjson::UTF8<>, rapidjson::UTF8<>, rapidjson::CrtAllocator,
                                 rapidjson::kWriteNanAndInfFlag>;
using Value = rapidjson::Value;

// The recursive parser would overflow the stack on deep nesting, and the fast one for numbers loses last
// digits.
constexpr unsigned ParseFlags =
    rapidjson::kParseIterativeFlag | rapidjson::kParseFullPrecisionFlag | rapidjson::kParseNanAndInfFlag;

// Far deeper than any record of ours; only a record that may contain itself can get there.
constexpr int DeepestRecord = 200;

const Value& AsValue(const void* value)
{
    return *static_cast<const Value*>(value);
}

std::string_view AsText(const Value& value)
{
    return {value.GetString(), value.GetStringLength()};
}

template <class T>
void WriteShortest(Writer& writer, T value)
{
    if (!std::isfinite(value)) {
        writer.Double(value);
        return;
    }
    char digits[32];
    const char* end = std::to_chars(digits, digits + sizeof digits, value).ptr;
    writer.RawValue(digits, end - digits, rapidjson::kNumberType);
}

} // namespace

struct JsonWriter::State {
    Buffer buffer;
    Writer writer{buffer};
};

JsonWriter::JsonWriter() : state(std::make_unique<State>()) {}
JsonWriter::~JsonWriter() = default;

void JsonWriter::BeginObject()
{
    state->writer.StartObject();
}

void JsonWriter::Key(std::string_view name)
{
    state->writer.Key(name.data(), static_cast<rapidjson::SizeType>(name.size()));
}

void JsonWriter::EndObject()
{
    state->writer.EndObject();
}

void JsonWriter::BeginList()
{
    state->writer.StartArray();
}

void JsonWriter::EndList()
{
    state->writer.EndArray();
}

void JsonWriter::Null()
{
    state->writer.Null();
}

void JsonWriter::Bool(bool value)
{
    state->writer.Bool(value);
}

void JsonWriter::Int(int64_t value)
{
    state->writer.Int64(value);
}

void JsonWriter::Unsigned(uint64_t value)
{
    state->writer.Uint64(value);
}

void JsonWriter::Float(float value)
{
    WriteShortest(state->writer, value);
}

void JsonWriter::Double(double value)
{
    WriteShortest(state->writer, value);
}

void JsonWriter::Text(std::string_view value)
{
    state->writer.String(value.data(), static_cast<rapidjson::SizeType>(value.size()));
}

std::string JsonWriter::Take()
{
    std::string text(state->buffer.GetString(), state->buffer.GetSize());
    state = std::make_unique<State>();
    return text;
}

JsonValue::JsonValue(const void* value, const JsonValue* above, std::string_view name, size_t position)
    : json(value), parent(above), key(name), index(position), depth(above ? above->depth + 1 : 0)
{
    if (depth > DeepestRecord) {
        Fail("nested too deeply");
    }
}

std::string JsonValue::Path() const
{
    if (!parent) {
        return "the document";
    }
    return parent->Path() + (key.empty() ? fmt::format("[{}]", index) : fmt::format(".{}", key));
}

void JsonValue::Fail(std::string_view what) const
{
    throw JsonError(fmt::format("{}: {}", Path(), what));
}

bool JsonValue::IsNull() const
{
    return AsValue(json).IsNull();
}

bool JsonValue::IsText() const
{
    return AsValue(json).IsString();
}

bool JsonValue::IsNumber() const
{
    return AsValue(json).IsNumber();
}

bool JsonValue::IsObject() const
{
    return AsValue(json).IsObject();
}

bool JsonValue::IsList() const
{
    return AsValue(json).IsArray();
}

bool JsonValue::Bool() const
{
    if (!AsValue(json).IsBool()) {
        Fail("expected true or false");
    }
    return AsValue(json).GetBool();
}

int64_t JsonValue::Int(int64_t lowest, int64_t highest) const
{
    const Value& value = AsValue(json);
    int64_t number = 0;
    if (value.IsInt64()) {
        number = value.GetInt64();
    } else if (value.IsDouble() && std::trunc(value.GetDouble()) == value.GetDouble() &&
               std::abs(value.GetDouble()) < 0x1p53) {
        number = static_cast<int64_t>(value.GetDouble());
    } else {
        Fail("expected a whole number");
    }
    if (number < lowest || number > highest) {
        Fail(fmt::format("{} is out of range", number));
    }
    return number;
}

uint64_t JsonValue::Unsigned(uint64_t highest) const
{
    const Value& value = AsValue(json);
    if (!value.IsUint64()) {
        return static_cast<uint64_t>(Int(0, static_cast<int64_t>(std::min<uint64_t>(highest, INT64_MAX))));
    }
    if (value.GetUint64() > highest) {
        Fail(fmt::format("{} is out of range", value.GetUint64()));
    }
    return value.GetUint64();
}

double JsonValue::Double() const
{
    if (!IsNumber()) {
        Fail("expected a number");
    }
    const double number = AsValue(json).GetDouble();
    return std::isnan(number) ? 0 : number;
}

std::string_view JsonValue::Text() const
{
    if (!IsText()) {
        Fail("expected a text");
    }
    return AsText(AsValue(json));
}

const void* JsonValue::FindMember(std::string_view name) const
{
    const Value& object = AsValue(json);
    if (!object.IsObject()) {
        Fail("expected an object");
    }
    const auto members = object.MemberBegin();
    const size_t count = object.MemberCount();
    // Documents of ours hold the keys in the order in which they are asked for.
    for (size_t tried = 0; tried < count; ++tried) {
        const size_t i = next + tried < count ? next + tried : next + tried - count;
        if (AsText(members[i].name) == name) {
            next = i + 1 < count ? i + 1 : 0;
            return members[i].value.IsNull() ? nullptr : &members[i].value;
        }
    }
    return nullptr;
}

size_t JsonValue::ListSize() const
{
    if (!IsList()) {
        Fail("expected a list");
    }
    return AsValue(json).Size();
}

const void* JsonValue::Element(size_t i) const
{
    return &AsValue(json)[static_cast<rapidjson::SizeType>(i)];
}

size_t JsonValue::ObjectSize() const
{
    if (!IsObject()) {
        Fail("expected an object");
    }
    return AsValue(json).MemberCount();
}

std::pair<std::string_view, const void*> JsonValue::Member(size_t i) const
{
    const auto& member = AsValue(json).MemberBegin()[static_cast<ptrdiff_t>(i)];
    return {AsText(member.name), &member.value};
}

struct JsonDocument::State {
    std::string text; // parsed in place: the document's texts lie in it
    rapidjson::Document document;
};

JsonDocument::JsonDocument(std::string_view text) : state(std::make_unique<State>())
{
    state->text = text;
    state->document.ParseInsitu<ParseFlags>(state->text.data());
    if (state->document.HasParseError()) {
        throw JsonError(fmt::format("at byte {}: {}", state->document.GetErrorOffset(),
                                    rapidjson::GetParseError_En(state->document.GetParseError())));
    }
}

JsonDocument::~JsonDocument() = default;

JsonValue JsonDocument::Root() const
{
    return {&state->document, nullptr, {}};
}

std::string IndentJson(std::string_view json)
{
    std::string text;
    size_t depth = 0;
    bool inText = false;
    const auto newLine = [&] { text += '\n' + std::string(2 * depth, ' '); };
    for (size_t i = 0; i < json.size(); ++i) {
        const char c = json[i];
        if (inText) {
            text += c;
            if (c == '\\' && i + 1 < json.size()) {
                text += json[++i];
            }
            inText = c != '"';
        } else if ((c == '{' || c == '[') && i + 1 < json.size() && json[i + 1] == c + 2) {
            text += {c, json[++i]}; // an empty one; both kinds close two characters on
        } else if (c == '{' || c == '[') {
            text += c;
            ++depth;
            newLine();
        } else if (c == '}' || c == ']') {
            depth -= depth > 0;
            newLine();
            text += c;
        } else {
            text += c;
            inText = c == '"';
            if (c == ',') {
                newLine();
            } else if (c == ':') {
                text += ' ';
            }
        }
    }
    return text;
}

} // namespace engine
