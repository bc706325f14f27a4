#pragma once

#include <charconv>
#include <concepts>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

/// What a field may hold, both ends included; see Described.
template <class T>
struct Within {
    T lowest;
    T highest;
};
template <class T>
Within(T, T) -> Within<T>;

/// In place of a range: every value has a meaning, as in an id.
struct AnyValue {};
/// What is said of a field without a range.
struct NoRange {};

/// Accepts any field; only there to test whether a type describes itself.
struct AnyField {
    void operator()(std::string_view, auto&, auto...) {}
};

/// A type that states its fields once, in the order in which they are stored:
///
///     static void Describe(auto& self, auto& fields) { fields("level", self.level); }
///
/// A range may follow the field, fields("level", self.level, Within{1, 700}); it matters to those who check
/// what came from outside. A derived record calls Base::Describe(self, fields) first. The list must not
/// depend on the values.
template <class T>
concept Described = requires(T& self, AnyField& fields) { std::remove_const_t<T>::Describe(self, fields); };

/// Calls visit(name, field) for each field of the record, or visit(name, field, range) if it takes ranges.
template <Described T, class Visit>
void ForEachField(T& record, Visit&& visit)
{
    auto fields = [&visit](std::string_view name, auto& field, auto... range) {
        if constexpr (requires { visit(name, field, range...); }) {
            visit(name, field, range...);
        } else {
            visit(name, field);
        }
    };
    std::remove_const_t<T>::Describe(record, fields);
}

/// Reads a value from the text of a template attribute or a command. A type of its own joins in with an
/// overload beside it, found by its argument: bool ParseText(std::string_view, Colour&).
inline bool ParseText(std::string_view text, std::string& value)
{
    value = text;
    return true;
}

inline bool ParseText(std::string_view text, bool& value)
{
    value = text == "true";
    return value || text == "false";
}

template <class T>
    requires(std::is_arithmetic_v<T> || std::is_enum_v<T>)
bool ParseText(std::string_view text, T& value)
{
    if constexpr (std::is_enum_v<T>) {
        std::underlying_type_t<T> number{};
        if (!ParseText(text, number)) {
            return false;
        }
        value = static_cast<T>(number);
        return true;
    } else {
        T number{};
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        if (error != std::errc{} || end != text.data() + text.size()) {
            return false;
        }
        value = number;
        return true;
    }
}

} // namespace engine
