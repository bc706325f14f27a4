#include "engine/data/json.h"

#include <fmt/format.h>
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <vector>

namespace engine {

// A value of a document. The nodes lie in the order of the text, members as a text and their value, so that a
// list or an object is followed by all that it holds.
struct JsonNode {
    enum class Kind : uint8_t { Null, False, True, Number, Text, List, Object };
    Kind kind;
    size_t size; // the node and all that it holds
    std::string_view text;
};

using Kind = JsonNode::Kind;

namespace {

// The recursive parser would overflow the stack on deep nesting, and its conversion of numbers is slow or
// inexact.
constexpr unsigned ParseFlags = rapidjson::kParseInsituFlag | rapidjson::kParseIterativeFlag |
                                rapidjson::kParseNumbersAsStringsFlag | rapidjson::kParseNanAndInfFlag;

// Far deeper than any record of ours; only a record that may contain itself can get there.
constexpr int DeepestRecord = 200;
// Many times what the longest save holds. A few kilobytes can unpack to a document that would fill the
// memory.
constexpr size_t MostNodes = 2'000'000;

} // namespace

void JsonWriter::BeginValue()
{
    if (needsComma) {
        text += ',';
    }
    needsComma = true;
}

void JsonWriter::Begin(char bracket)
{
    BeginValue();
    text += bracket;
    needsComma = false;
}

void JsonWriter::End(char bracket)
{
    text += bracket;
    needsComma = true;
}

void JsonWriter::Key(std::string_view name)
{
    Text(name);
    text += ':';
    needsComma = false;
}

void JsonWriter::Null()
{
    BeginValue();
    text += "null";
}

void JsonWriter::Bool(bool value)
{
    BeginValue();
    text += value ? "true" : "false";
}

template <class T>
void JsonWriter::Number(T value)
{
    BeginValue();
    char digits[32];
    text.append(digits, std::to_chars(digits, digits + sizeof digits, value).ptr);
}

void JsonWriter::Int(int64_t value)
{
    Number(value);
}

void JsonWriter::Unsigned(uint64_t value)
{
    Number(value);
}

void JsonWriter::Float(float value)
{
    std::isfinite(value) ? Number(value) : Double(value);
}

void JsonWriter::Double(double value)
{
    if (std::isfinite(value)) {
        Number(value);
        return;
    }
    BeginValue();
    text += std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
}

void JsonWriter::Text(std::string_view value)
{
    BeginValue();
    text += '"';
    const auto isPlain = [](char c) { return static_cast<unsigned char>(c) >= ' ' && c != '"' && c != '\\'; };
    if (std::ranges::all_of(value, isPlain)) {
        text += value;
    } else {
        for (const char c : value) {
            if (isPlain(c)) {
                text += c;
            } else if (c == '"' || c == '\\') {
                text += {'\\', c};
            } else {
                text += fmt::format("\\u{:04x}", c);
            }
        }
    }
    text += '"';
}

JsonValue::JsonValue(const JsonNode* value, const JsonValue* above, std::string_view name, size_t position)
    : node(value),
      parent(above),
      key(name),
      index(position),
      depth(above ? above->depth + 1 : 0),
      problems(above ? above->problems : nullptr)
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

void JsonValue::Note(const std::exception& problem) const
{
    const std::string what = problem.what();
    const std::string path = Path();
    problems->push_back(what.starts_with(path) ? what : path + ": " + what);
}

bool JsonValue::IsNull() const
{
    return node->kind == Kind::Null;
}

bool JsonValue::IsText() const
{
    return node->kind == Kind::Text;
}

bool JsonValue::IsNumber() const
{
    return node->kind == Kind::Number;
}

bool JsonValue::IsObject() const
{
    return node->kind == Kind::Object;
}

bool JsonValue::IsList() const
{
    return node->kind == Kind::List;
}

bool JsonValue::Bool() const
{
    if (node->kind != Kind::True && node->kind != Kind::False) {
        Fail("expected true or false");
    }
    return node->kind == Kind::True;
}

template <class T>
T JsonValue::Number() const
{
    if (!IsNumber()) {
        Fail("expected a number");
    }
    const std::string_view text = node->text;
    const char* end = text.data() + text.size();
    T number{};
    auto result = std::from_chars(text.data(), end, number);
    if constexpr (std::is_integral_v<T>) {
        // A whole number may also be written as 3.0 or 3e5.
        if (result.ptr != end && result.ec == std::errc()) {
            const double value = Number<double>();
            if (std::trunc(value) != value) {
                Fail("expected a whole number");
            }
            if (std::abs(value) >= 0x1p53 || (std::is_unsigned_v<T> && value < 0)) {
                Fail(fmt::format("{} is out of range", text));
            }
            return static_cast<T>(value);
        }
    }
    if (result.ec != std::errc()) {
        Fail(fmt::format("{} is out of range", text));
    }
    return number;
}

template <class T>
T JsonValue::Within(T lowest, T highest) const
{
    if (problems && IsNumber()) {
        // However far beyond the range it is, and whatever follows the point.
        const auto value = Number<double>();
        if (value < static_cast<double>(lowest) || value > static_cast<double>(highest)) {
            problems->push_back(fmt::format("{}: {} is out of range", Path(), node->text));
            return value < 0 ? lowest : highest;
        }
    }
    const T number = Number<T>();
    if (number < lowest || number > highest) {
        Fail(fmt::format("{} is out of range", number));
    }
    return number;
}

int64_t JsonValue::Int(int64_t lowest, int64_t highest) const
{
    return Within(lowest, highest);
}

uint64_t JsonValue::Unsigned(uint64_t highest) const
{
    return Within(uint64_t{0}, highest);
}

float JsonValue::Float() const
{
    const auto number = Number<float>();
    return std::isnan(number) ? 0 : number;
}

double JsonValue::Double() const
{
    const auto number = Number<double>();
    return std::isnan(number) ? 0 : number;
}

std::string_view JsonValue::Text() const
{
    if (!IsText()) {
        Fail("expected a text");
    }
    return node->text;
}

std::pair<const JsonNode*, const JsonNode*> JsonValue::Children(bool ofObject) const
{
    if (node->kind != (ofObject ? Kind::Object : Kind::List)) {
        Fail(ofObject ? "expected an object" : "expected a list");
    }
    return {node + 1, node + node->size};
}

const JsonNode* JsonValue::After(const JsonNode* child)
{
    return child + child->size;
}

std::string_view JsonValue::TextOf(const JsonNode* child)
{
    return child->text;
}

const JsonNode* JsonValue::FindMember(std::string_view name) const
{
    const auto [first, end] = Children(true);
    const auto search = [&](const JsonNode* from, const JsonNode* to) -> const JsonNode* {
        for (const JsonNode* member = from; member != to; member = After(member + 1)) {
            if (member->text == name) {
                next = After(member + 1);
                return member + 1;
            }
        }
        return nullptr;
    };
    // Documents of ours hold the keys in the order in which they are asked for.
    const JsonNode* const start = next ? next : first;
    const JsonNode* found = search(start, end);
    if (!found) {
        found = search(first, start);
    }
    return found && found->kind != Kind::Null ? found : nullptr;
}

struct JsonDocument::State : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, State> {
    std::string text; // parsed in place: the texts of the nodes lie in it
    std::vector<JsonNode> nodes;
    std::vector<size_t> open;

    bool Add(Kind kind, std::string_view value = {})
    {
        nodes.push_back({kind, 1, value});
        return nodes.size() <= MostNodes;
    }
    bool Begin(Kind kind)
    {
        open.push_back(nodes.size());
        return Add(kind) && open.size() <= DeepestRecord;
    }
    bool End()
    {
        nodes[open.back()].size = nodes.size() - open.back();
        open.pop_back();
        return true;
    }

    // What the parser calls.
    bool Null() { return Add(Kind::Null); }
    bool Bool(bool value) { return Add(value ? Kind::True : Kind::False); }
    bool RawNumber(const char* digits, size_t length, bool) { return Add(Kind::Number, {digits, length}); }
    bool String(const char* value, size_t length, bool) { return Add(Kind::Text, {value, length}); }
    bool Key(const char* value, size_t length, bool) { return Add(Kind::Text, {value, length}); }
    bool StartObject() { return Begin(Kind::Object); }
    bool EndObject(size_t) { return End(); }
    bool StartArray() { return Begin(Kind::List); }
    bool EndArray(size_t) { return End(); }
};

JsonDocument::JsonDocument(std::string_view text) : state(std::make_unique<State>())
{
    state->text = text;
    state->nodes.reserve(std::min(text.size() / 16, MostNodes));
    rapidjson::InsituStringStream stream(state->text.data());
    rapidjson::Reader reader;
    const rapidjson::ParseResult result = reader.Parse<ParseFlags>(stream, *state);
    if (result.Code() == rapidjson::kParseErrorTermination) {
        throw JsonError(
            fmt::format("at byte {}: it is nested too deeply, or holds too much", result.Offset()));
    }
    if (result.IsError()) {
        throw JsonError(
            fmt::format("at byte {}: {}", result.Offset(), rapidjson::GetParseError_En(result.Code())));
    }
}

JsonDocument::~JsonDocument() = default;

JsonValue JsonDocument::Root() const
{
    JsonValue root(state->nodes.data(), nullptr, {});
    root.problems = problems;
    return root;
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
