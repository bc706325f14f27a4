/*
 * Gives Number its everyday helpers: extremes, comparison with a tolerance, powers, sums and
 * interpolation. They are built on Number's own operators, so their results are normalised like
 * those of plain arithmetic.
 */
#pragma once

#include "foundation/number/number.h"

#include <algorithm>
#include <ranges>
#include <span>

namespace foundation::Mathn {

// Counts significant digits, not decimals.
inline constexpr int DefaultComparisonPrecision = 3;
// 1 × 1000^-4, which is 10^-12.
inline constexpr Number IsZeroTolerance{1, -4};

constexpr Number Min(const Number& a, const Number& b)
{
    return a < b ? a : b;
}
constexpr Number Max(const Number& a, const Number& b)
{
    return a > b ? a : b;
}
// std::ranges::min must not be given an empty range, hence the zero.
constexpr Number Min(std::span<const Number> values)
{
    return values.empty() ? Number::Zero : std::ranges::min(values);
}
constexpr Number Max(std::span<const Number> values)
{
    return values.empty() ? Number::Zero : std::ranges::max(values);
}

// Keeps the first `precision` digits; what only representation error took away is given back first.
Number Truncate(const Number& value, int precision);

constexpr Number Abs(const Number& value)
{
    return value < Number::Zero ? -value : value;
}
constexpr bool IsNegative(const Number& value)
{
    return value.DecimalValue() < 0;
}
constexpr bool IsApproximatelyZero(const Number& value)
{
    return Abs(value) < IsZeroTolerance;
}
// The tolerance is absolute and inclusive, while IsApproximatelyZero excludes its limit: 10^-12
// passes here against zero but fails there.
constexpr bool Approximately(const Number& a, const Number& b, const Number& tolerance = IsZeroTolerance)
{
    return a == b || Abs(a - b) <= tolerance;
}

// Takes one multiplication per power; a power of 0 or less gives one, not a reciprocal.
constexpr Number Pow(const Number& value, int power)
{
    Number result = Number::One;
    for (; power > 0; --power) {
        result *= value;
    }
    return result;
}

template <std::ranges::input_range Range, class Selector = std::identity>
constexpr Number Sum(Range&& values, Selector selector = {})
{
    Number sum;
    for (auto&& value : values) {
        sum += std::invoke(selector, value);
    }
    return sum;
}

constexpr Number Lerp(const Number& from, const Number& to, float t)
{
    return from + (to - from) * static_cast<double>(std::clamp(t, 0.0f, 1.0f));
}

// Terms count from 1, and difference is the factor between them: 3, 2 and n = 4 give 3 × 2³ = 24.
constexpr Number GeometricProgressionProduct(int initial, int difference, int n)
{
    return Number(initial) * Pow(Number(difference), n - 1);
}
// For the same numbers 3 + 6 + 12 + 24 = 45; zero if n is below 1.
constexpr Number GeometricProgressionProductsSum(int initial, int difference, int n)
{
    Number sum;
    for (int i = 1; i <= n; ++i) {
        sum += GeometricProgressionProduct(initial, difference, i);
    }
    return sum;
}

} // namespace foundation::Mathn
