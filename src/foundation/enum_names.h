#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <type_traits>
#include <utility>

namespace foundation {

namespace detail {

// The compiler spells a named value out, "core::CurrencyType::Hard", and any other as a cast, "(…)17".
template <auto Value>
constexpr std::string_view Spelling()
{
    constexpr std::string_view text = __PRETTY_FUNCTION__;
    constexpr auto end = text.rfind(']');
    constexpr auto start = text.rfind("Value = ", end) + 8;
    constexpr auto value = text.substr(start, end - start);
    return value.front() == '(' ? std::string_view() : value.substr(value.rfind(':') + 1);
}

inline constexpr int HighestNamedValue = 63;

template <class Enum, int... Values>
constexpr auto SpellAll(std::integer_sequence<int, Values...>)
{
    return std::array{Spelling<static_cast<Enum>(Values)>()...};
}

template <class Enum>
inline constexpr auto Names = SpellAll<Enum>(std::make_integer_sequence<int, HighestNamedValue + 1>());

} // namespace detail

// The member's name as it stands in the code; empty for a value that has none. For enumerations whose members
// lie between 0 and 63.
template <class Enum>
    requires std::is_enum_v<Enum>
constexpr std::string_view EnumName(Enum value)
{
    const auto number = static_cast<int>(value);
    return number >= 0 && number <= detail::HighestNamedValue ? detail::Names<Enum>[number]
                                                              : std::string_view();
}

template <class Enum>
constexpr std::optional<Enum> EnumValue(std::string_view name)
{
    for (int i = 0; i <= detail::HighestNamedValue; ++i)
        if (!name.empty() && detail::Names<Enum>[i] == name)
            return static_cast<Enum>(i);
    return std::nullopt;
}

} // namespace foundation
