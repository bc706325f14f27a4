/*
 * Collects the members of an enum by trying numbers and keeping those that have a name. Numbers
 * from zero up come from a table whose index is the number; those below zero are tried one by one.
 */
#pragma once

#include "foundation/data/enum.h"

#include <vector>

namespace foundation::EnumUtils {

/// Every declared member from -128 to 127, in the order of their numbers; those below zero come last.
template <class Enum>
std::vector<Enum> GetValues()
{
    std::vector<Enum> values;
    for (std::size_t i = 0; i < detail::EnumMembers<Enum>.size(); ++i) {
        if (!detail::EnumMembers<Enum>[i].empty()) {
            values.push_back(static_cast<Enum>(i));
        }
    }
    // For an unsigned type the casts below would wrap round to large numbers.
    if constexpr (std::is_signed_v<std::underlying_type_t<Enum>>) {
        // The number is a template argument, so a sequence replaces the loop; it runs from -128 to
        // -1.
        [&values]<int... I>(std::integer_sequence<int, I...>) {
            const auto add = [&values](std::string_view name, int number) {
                if (!name.empty()) {
                    values.push_back(static_cast<Enum>(number));
                }
            };
            (add(detail::EnumMember<Enum, static_cast<Enum>(I - 128)>(), I - 128), ...);
        }(std::make_integer_sequence<int, 128>());
    }
    return values;
}

} // namespace foundation::EnumUtils
