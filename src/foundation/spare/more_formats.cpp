/*
 * Writes shares and byte counts as text for people. The percentages rest on ToPercentString and
 * differ in the value or sign they add; the byte counts look for a fitting unit first.
 */
#include "foundation/spare/more_formats.h"

#include <array>
#include <cmath>

namespace foundation {

std::string NumberFormatter::ToInversePercentString(float value, PercentSign sign, int decimalPlaces)
{
    return ToPercentString(1 - value, sign, decimalPlaces);
}

std::string NumberFormatter::ToPositivePercentString(float value, PercentSign sign, int decimalPlaces)
{
    return "+" + ToPercentString(value, sign, decimalPlaces);
}

std::string NumberFormatter::ToNegativePercentString(float value, PercentSign sign, int decimalPlaces)
{
    return "-" + ToPercentString(value, sign, decimalPlaces);
}

std::string ByteFormatter::Format(std::uint64_t value, int decimalPlaces)
{
    constexpr std::array suffixes{"bytes", "KB", "MB", "GB", "TB", "PB"};
    const double scale = std::pow(10.0, decimalPlaces);
    double size = static_cast<double>(value);
    std::size_t unit = 0;
    // Compares the rounded size: without decimals, 1023590 bytes are 999.6 KB, which would show as
    // 1000, so they become 1 MB. PB takes whatever is larger.
    while (std::nearbyint(size * scale) / scale >= 1000 && unit + 1 < suffixes.size()) {
        size /= 1024;
        ++unit;
    }
    return FormatNumber(size, "N" + std::to_string(decimalPlaces)) + " " + suffixes[unit];
}

} // namespace foundation
