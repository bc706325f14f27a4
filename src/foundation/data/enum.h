#pragma once

#include <array>
#include <charconv>
#include <cstddef>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

namespace foundation {

namespace detail {

inline constexpr int LargestNamedValue = 127;

/// The compiler spells a declared member "Tier::Rare" and any other value "(Tier)7".
template <class Enum, Enum Value>
consteval std::string_view EnumMember()
{
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(0, name.rfind(']'));
    name = name.substr(name.rfind(" = ") + 3);
    // A bracket alone may also belong to "(anonymous namespace)::Tier::Rare".
    const auto bracket = name.rfind(')');
    if (bracket != std::string_view::npos && name[bracket + 1] != ':') {
        return {};
    }
    const auto scope = name.rfind("::");
    return scope == std::string_view::npos ? name : name.substr(scope + 2);
}

template <class Enum>
inline constexpr auto EnumMembers = []<std::size_t... I>(std::index_sequence<I...>) {
    return std::array{EnumMember<Enum, static_cast<Enum>(I)>()...};
}(std::make_index_sequence<LargestNamedValue + 1>());

} // namespace detail

/// The name of an enumeration's member as it is declared; empty for other values. Members from 0 to 127.
template <class Enum>
constexpr std::string_view EnumName(Enum value)
{
    const auto number = static_cast<std::underlying_type_t<Enum>>(value);
    return number >= 0 && number <= detail::LargestNamedValue
               ? detail::EnumMembers<Enum>[static_cast<std::size_t>(number)]
               : std::string_view();
}

/// How many members an enumeration has that counts from 0 on: as many rows a table has that is read by them.
template <class Enum>
inline constexpr std::size_t EnumCount = [] {
    std::size_t count = 0;
    while (count < detail::EnumMembers<Enum>.size() && !detail::EnumMembers<Enum>[count].empty()) {
        ++count;
    }
    return count;
}();

/// Finds a member by its exact name or by its number.
template <class Enum>
bool TryParseEnum(std::string_view text, Enum& value)
{
    const auto& members = detail::EnumMembers<Enum>;
    for (std::size_t i = 0; i < members.size(); ++i) {
        if (!members[i].empty() && members[i] == text) {
            value = static_cast<Enum>(i);
            return true;
        }
    }
    std::underlying_type_t<Enum> number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) {
        return false;
    }
    value = static_cast<Enum>(number);
    return true;
}

template <class Enum>
struct EnumConverter {
    /// The number doesn't have to name a member, but it has to fit.
    static constexpr Enum Convert(std::int64_t value)
    {
        using Number = std::underlying_type_t<Enum>;
        if (!std::in_range<Number>(value)) {
            throw std::overflow_error("the enumeration can't hold " + std::to_string(value));
        }
        return static_cast<Enum>(value);
    }
    static constexpr Enum ConvertLong(std::int64_t value) { return Convert(value); }
};

} // namespace foundation
