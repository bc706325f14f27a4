/*
 * Declares short display forms for amounts, with ToSign as a template so that it serves Number as
 * well as built-in types.
 */
#pragma once

#include "foundation/format/number_format.h"

#include <cstdint>
#include <string>

namespace foundation {

namespace NumberFormatter {

enum class PercentSign { Without, With };

/// 1234567 is 1 234 567.
std::string ToSpacedThousandString(std::int64_t value);

/// The value 0.25 is 25 %.
std::string ToPercentString(float value, PercentSign sign = PercentSign::With, int decimalPlaces = 0);

/// 2x
std::string ToMultiplierString(float value, int decimalPlaces = 0);

// Value must be constructible from 0 and comparable; zero gives an empty text.
template <class Value>
std::string ToSign(const Value& value)
{
    return value > Value(0) ? "+" : value < Value(0) ? "-" : "";
}

} // namespace NumberFormatter

} // namespace foundation
