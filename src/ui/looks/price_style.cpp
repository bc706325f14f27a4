/*
 * Finds the button style for a currency in a table ordered like the enum.
 */
#include "ui/looks/price_style.h"

#include <array>

namespace ui {

std::string_view PriceStyle(core::CurrencyType type)
{
    // By CurrencyType.
    constexpr std::array<std::string_view, 5> styles{"green", "purple", "blue", "teal", "teal"};
    // The enum's value is the index; at() throws for a value past the fifth entry.
    return styles.at(static_cast<std::size_t>(type));
}

} // namespace ui
