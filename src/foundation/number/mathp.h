#pragma once

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>
#include <ranges>

namespace foundation::Mathp {

/// Bonuses add up instead of multiplying, and 1 is no bonus: 1.5 and 1.2 give 2.7, 1 and 1.2 give 1.2.
constexpr float SumMultipliers(float a, float b)
{
    if (a == 1) {
        return b;
    }
    return b == 1 ? a : a + b;
}
constexpr float SumMultipliers(float a, float b, float c)
{
    return SumMultipliers(a, SumMultipliers(b, c));
}
template <std::ranges::input_range Range>
constexpr float SumMultipliers(Range&& multipliers)
{
    float sum = 1;
    for (const float multiplier : multipliers) {
        sum = SumMultipliers(sum, multiplier);
    }
    return sum;
}

/// Prices are multiples of 5, and nothing but 0 costs less than 5.
constexpr int CeilToMultipleOf5(int value)
{
    if (value == 0) {
        return 0;
    }
    return value < 5 ? 5 : (value + 4) / 5 * 5;
}
/// A discounted price such as 60.000004 means 60.
inline int CeilToMultipleOf5(float value)
{
    return CeilToMultipleOf5(static_cast<int>(std::ceil(value - 0.001f)));
}

/// Stays at the largest number.
constexpr int SumUpToLimit(int a, int b)
{
    int sum = 0;
    return __builtin_add_overflow(a, b, &sum) ? std::numeric_limits<int>::max() : sum;
}

} // namespace foundation::Mathp

/// Curves from one value to another, for floats and for vectors. Their progress is kept between 0 and 1, so
/// that a late frame ends exactly at the target.
namespace foundation::Mathfx {

template <class Value>
Value Blend(const Value& start, const Value& end, float progress)
{
    return start + (end - start) * progress;
}

/// Eases in and out.
template <class Value>
Value Hermite(const Value& start, const Value& end, float value)
{
    const float t = std::clamp(value, 0.0f, 1.0f);
    return Blend(start, end, t * t * (3 - 2 * t));
}
/// Overshoots and settles.
template <class Value>
Value Berp(const Value& start, const Value& end, float value)
{
    const float t = std::clamp(value, 0.0f, 1.0f);
    const float swing = std::sin(t * std::numbers::pi_v<float> * (0.2f + 2.5f * t * t * t));
    return Blend(start, end, (swing * std::pow(1 - t, 2.2f) + t) * (1 + 1.2f * (1 - t)));
}

} // namespace foundation::Mathfx
