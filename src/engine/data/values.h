#pragma once

#include "engine/data/json.h"

#include <fmt/format.h>

#include <concepts>
#include <cstddef>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>

/// The single values of records, however deep they lie.
namespace engine {

/// Where a value lies: "PlayerModel.HardCurrency.current". Put together only when somebody asks.
struct ValuePlace {
    const ValuePlace* parent = nullptr;
    std::string_view name = {};
    std::size_t index = 0;

    std::string ToString() const
    {
        const std::string above = parent ? parent->ToString() : "";
        if (name.empty()) {
            return parent ? fmt::format("{}[{}]", above, index) : above;
        }
        return above.empty() ? std::string(name) : fmt::format("{}.{}", above, name);
    }
};

/// Calls visit(place, value, range) for everything in `value` that the visitor takes; the rest is a record or
/// a list to look into, or of no interest. The range is the field's Within, AnyValue or NoRange; the elements
/// of a list have their list's. A visitor with Leave(place, record) is told of every record after its fields.
template <class T, class Visit, class Limits = NoRange>
void ForEachValue(T& value, Visit& visit, const ValuePlace& place = {}, const Limits& range = {})
{
    if constexpr (std::invocable<Visit&, const ValuePlace&, T&, const Limits&>) {
        visit(place, value, range);
    } else if constexpr (IsShared<T>::value || IsOptional<T>::value) {
        if (value) {
            ForEachValue(*value, visit, place, range);
        }
    } else if constexpr (Described<T>) {
        ForEachField(value, [&](std::string_view name, auto& field, auto... own) {
            ForEachValue(field, visit, {&place, name}, own...);
        });
        if constexpr (requires { visit.Leave(place, value); }) {
            visit.Leave(place, value);
        }
    } else if constexpr (TextMap<T>) {
        for (auto& [key, entry] : value) {
            ForEachValue(entry, visit, {&place, key}, range);
        }
    } else if constexpr (Sequence<T> && !std::convertible_to<const T&, std::string_view>) {
        std::size_t index = 0;
        for (auto& element : value) {
            ForEachValue(element, visit, {&place, {}, index++}, range);
        }
    }
}

/// False when a number in it is out of its field's range. Without one it is an amount: not below zero, and
/// with an end.
template <class T>
bool IsSound(T value)
{
    bool isSound = true;
    const auto check = [&]<class Number, class Limits>(const ValuePlace&, Number& number, const Limits& range)
        requires(std::is_arithmetic_v<Number> && !std::is_same_v<Number, bool>)
    {
        if constexpr (std::is_same_v<Limits, NoRange>) {
            isSound = isSound && number >= 0 && number <= std::numeric_limits<Number>::max();
        } else if constexpr (!std::is_same_v<Limits, AnyValue>) {
            isSound = isSound && number >= range.lowest && number <= range.highest;
        }
    };
    ForEachValue(value, check);
    return isSound;
}

} // namespace engine
