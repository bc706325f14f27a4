#pragma once

#include "foundation/format/value_format.h"

#include <cstdint>
#include <string>

namespace foundation {

namespace NumberFormatter {

/// What is left to the whole: 0.25 is 75 %.
std::string ToInversePercentString(float value, PercentSign sign = PercentSign::With, int decimalPlaces = 0);
/// +25%
std::string ToPositivePercentString(float value, PercentSign sign = PercentSign::With, int decimalPlaces = 0);
/// -25% for the value 0.25
std::string ToNegativePercentString(float value, PercentSign sign = PercentSign::With, int decimalPlaces = 0);

} // namespace NumberFormatter

namespace ByteFormatter {

/// 1536 is 1.5 KB. Moves on to the next unit from 1000, so that it never shows four digits.
std::string Format(std::uint64_t value, int decimalPlaces);

} // namespace ByteFormatter

} // namespace foundation
