/*
 * Dresses numbers for display: percents and multipliers go through FormatNumber with the current
 * culture, while the spaced form is cut from the integer's own digits and ignores the culture.
 */
#include "foundation/format/value_format.h"

namespace foundation {

namespace {

std::string Fixed(float value, int decimalPlaces)
{
    return FormatNumber(value, "N" + std::to_string(decimalPlaces));
}

} // namespace

std::string NumberFormatter::ToSpacedThousandString(std::int64_t value)
{
    std::string text = std::to_string(value);
    // The minus is no digit: -123456 becomes -123 456, without a blank after the sign.
    const std::ptrdiff_t first = value < 0 ? 1 : 0;
    for (auto place = static_cast<std::ptrdiff_t>(text.size()) - 3; place > first; place -= 3) {
        text.insert(static_cast<std::size_t>(place), 1, ' ');
    }
    return text;
}

std::string NumberFormatter::ToPercentString(float value, PercentSign sign, int decimalPlaces)
{
    return Fixed(value * 100, decimalPlaces) + (sign == PercentSign::With ? "%" : "");
}

std::string NumberFormatter::ToMultiplierString(float value, int decimalPlaces)
{
    return Fixed(value, decimalPlaces) + "x";
}

} // namespace foundation
