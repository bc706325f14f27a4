#pragma once

#include <algorithm>
#include <span>

namespace foundation::RandomUtils {

/// The place of an equal entry in ascending values, else the complement of where it belongs.
inline int BinarySearch(std::span<const float> values, float value)
{
    const auto place = std::ranges::lower_bound(values, value);
    const int index = static_cast<int>(place - values.begin());
    return place != values.end() && *place == value ? index : ~index;
}

} // namespace foundation::RandomUtils
