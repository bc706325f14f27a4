#include "foundation/format/value_format.h"

#include <array>
#include <cmath>

namespace foundation {

namespace {

std::string Fixed(float value, int decimalPlaces)
{
    return FormatNumber(value, "N" + std::to_string(decimalPlaces));
}

std::string Percent(float percent, NumberFormatter::PercentSign sign, int decimalPlaces)
{
    return Fixed(percent, decimalPlaces) + (sign == NumberFormatter::PercentSign::With ? "%" : "");
}

} // namespace

std::string NumberFormatter::ToSpacedThousandString(std::int64_t value)
{
    std::string text = std::to_string(value);
    const std::ptrdiff_t first = value < 0 ? 1 : 0;
    for (auto place = static_cast<std::ptrdiff_t>(text.size()) - 3; place > first; place -= 3) {
        text.insert(static_cast<std::size_t>(place), 1, ' ');
    }
    return text;
}

std::string NumberFormatter::ToPercentString(float value, PercentSign sign, int decimalPlaces)
{
    return Percent(value * 100, sign, decimalPlaces);
}

std::string NumberFormatter::ToInversePercentString(float value, PercentSign sign, int decimalPlaces)
{
    return Percent(100 - value * 100, sign, decimalPlaces);
}

std::string NumberFormatter::ToPositivePercentString(float value, PercentSign sign, int decimalPlaces)
{
    return "+" + ToPercentString(value, sign, decimalPlaces);
}

std::string NumberFormatter::ToNegativePercentString(float value, PercentSign sign, int decimalPlaces)
{
    return "-" + ToPercentString(value, sign, decimalPlaces);
}

std::string NumberFormatter::ToMultiplierString(float value, int decimalPlaces)
{
    return Fixed(value, decimalPlaces) + "x";
}

std::string ByteFormatter::Format(std::uint64_t value, int decimalPlaces)
{
    constexpr std::array suffixes{"bytes", "KB", "MB", "GB", "TB", "PB"};
    const double scale = std::pow(10.0, decimalPlaces);
    double size = static_cast<double>(value);
    std::size_t unit = 0;
    while (std::nearbyint(size * scale) / scale >= 1000 && unit + 1 < suffixes.size()) {
        size /= 1024;
        ++unit;
    }
    return FormatNumber(size, "N" + std::to_string(decimalPlaces)) + " " + suffixes[unit];
}

} // namespace foundation
