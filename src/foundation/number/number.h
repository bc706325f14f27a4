/*
 * Holds amounts far beyond the range of double as a mantissa and a power of 1000, with arithmetic,
 * ordering and hashing. The constructors that take a value run Normalise, and arithmetic builds
 * its results through them, so an amount has one representation. Equality, IsBelow and the hash
 * compare or mix the raw fields and depend on that. Overflow of the power ends in infinity or
 * zero.
 */
#pragma once

#include <cmath>
#include <compare>
#include <cstdint>
#include <functional>
#include <limits>
#include <string>
#include <string_view>

namespace foundation {

struct Culture;

// An amount of any size: decimalValue × 1000^powerValue, with 1 ≤ |decimalValue| < 1000.
// There is no "not a number": what has no answer (0 ÷ 0, ∞ − ∞) is zero.
class Number {
public:
    static constexpr double PowerScale = 1000;
    // The widest gap in powers at which a sum still counts the smaller operand. The table in
    // AddSmaller needs one entry more than this.
    static constexpr std::int64_t MaxDigitsPrecision = 5;

    static const Number Zero;
    static const Number One;
    static const Number Epsilon;
    static const Number Infinity;
    static const Number NegativeInfinity;

    constexpr Number() = default;
    constexpr Number(double decimal, std::int64_t power) : decimalValue(decimal), powerValue(power)
    {
        Normalise();
    }
    // Explicit, so a plain double doesn't slip into sums or comparisons unnoticed; scaling by a
    // double has its own operator*.
    explicit constexpr Number(double value) : Number(value, 0) {}

    constexpr double DecimalValue() const { return decimalValue; }
    constexpr std::int64_t PowerValue() const { return powerValue; }
    constexpr bool IsInfinite() const { return std::abs(decimalValue) == Limits::infinity(); }

    double ToDouble() const;
    float ToSingle() const { return static_cast<float>(ToDouble()); }
    explicit operator int() const;

    constexpr int CompareTo(const Number& other) const { return (*this > other) - (*this < other); }

    // Comparing the fields exactly is enough, because normalising gives equal amounts equal
    // fields; zero has power 0 whatever it came from.
    friend constexpr bool operator==(const Number&, const Number&) = default;
    // The order can be strong because Normalise turns NaN into zero, which leaves no unordered
    // values.
    friend constexpr std::strong_ordering operator<=>(const Number& a, const Number& b)
    {
        if (a.IsBelow(b)) {
            return std::strong_ordering::less;
        }
        return a == b ? std::strong_ordering::equal : std::strong_ordering::greater;
    }
    friend constexpr bool operator<(const Number& a, const Number& b) { return a.IsBelow(b); }
    friend constexpr bool operator>(const Number& a, const Number& b) { return b.IsBelow(a); }
    friend constexpr bool operator<=(const Number& a, const Number& b) { return !b.IsBelow(a); }
    friend constexpr bool operator>=(const Number& a, const Number& b) { return !a.IsBelow(b); }

    // 0 − x instead of −x keeps zero free of a sign.
    constexpr Number operator-() const { return Number(0.0 - decimalValue, powerValue); }

    friend constexpr Number operator+(const Number& a, const Number& b)
    {
        // Zero has power 0 and would pass for the larger operand: in 0 + 5 × 1000^-7 the gap of 7
        // would make AddSmaller drop the 5.
        if (a.decimalValue == 0) {
            return b;
        }
        if (b.decimalValue == 0) {
            return a;
        }
        return a.powerValue < b.powerValue ? AddSmaller(b, a) : AddSmaller(a, b);
    }
    friend constexpr Number operator-(const Number& a, const Number& b) { return a + -b; }
    friend constexpr Number operator*(const Number& a, double factor)
    {
        return Number(a.decimalValue * factor, a.powerValue);
    }
    friend constexpr Number operator*(double factor, const Number& a) { return a * factor; }
    friend constexpr Number operator*(const Number& a, const Number& b)
    {
        std::int64_t power = 0;
        const double decimal = a.decimalValue * b.decimalValue;
        // A sum of powers overflows only when both have the same sign, so the sign of one tells
        // whether the top or the bottom was passed.
        if (__builtin_add_overflow(a.powerValue, b.powerValue, &power)) [[unlikely]] {
            return BeyondRange(decimal, a.powerValue > 0);
        }
        return Number(decimal, power);
    }
    friend constexpr Number operator/(const Number& a, const Number& b)
    {
        std::int64_t power = 0;
        // Division by zero works through the double: 5 ÷ 0 has an infinite mantissa and becomes
        // infinity, 0 ÷ 0 is NaN and becomes zero.
        const double decimal = a.decimalValue / b.decimalValue;
        if (__builtin_sub_overflow(a.powerValue, b.powerValue, &power)) [[unlikely]] {
            // Here the powers have opposite signs. Zero counts as over the top, because 0 minus
            // the smallest power overflows upwards.
            return BeyondRange(decimal, a.powerValue >= 0);
        }
        return Number(decimal, power);
    }
    constexpr Number& operator+=(const Number& other) { return *this = *this + other; }
    constexpr Number& operator-=(const Number& other) { return *this = *this - other; }
    constexpr Number& operator*=(const Number& other) { return *this = *this * other; }
    constexpr Number& operator*=(double factor) { return *this = *this * factor; }
    constexpr Number& operator/=(const Number& other) { return *this = *this / other; }

    // What players read: 999, 1.23K, 12.3M, 4aa. Below one it is either `format` filled with 0 or the value.
    std::string ToNiceString(bool truncateApproximatelyZero = true, std::string_view format = "0.00") const;

    // For logs: 1.23*1000ˆ1.
    std::string ToString(std::string_view format = "N2") const;
    std::string ToString(std::string_view format, const Culture& culture) const;
    std::string ToFullPrecisionString() const { return ToString("R"); }

    // For data files: 1.5E+3. Parse throws FormatError on a text that is no number.
    std::string ToScientificString() const;
    static Number Parse(std::string_view text);
    static Number Parse(std::string_view text, const Culture& culture);

    static std::string GetPowerName(std::int64_t power);

    // Takes self as auto&, so one list of fields serves constant and changeable objects.
    static void Describe(auto& self, auto& fields)
    {
        fields("decimalValue", self.decimalValue);
        fields("powerValue", self.powerValue);
    }
    // Fields filled through Describe bypass the constructor. Left as 1500 × 1000^0, an amount
    // would not equal 1.5 × 1000^1.
    void AfterRead() { Normalise(); }

private:
    using Limits = std::numeric_limits<double>;
    using PowerLimits = std::numeric_limits<std::int64_t>;

    // The two frequent cases come first: a mantissa already in range, and one a single step too
    // large, as 1234 becoming 1.234 with the power raised by one. NaN fails these comparisons and
    // so reaches NormaliseFarValue.
    constexpr void Normalise()
    {
        const double size = std::abs(decimalValue);
        if (size >= 1 && size < 1e3) [[likely]] {
            return;
        }
        if (size >= 1e3 && size < 1e6 && powerValue < PowerLimits::max()) {
            decimalValue /= PowerScale;
            ++powerValue;
        } else {
            NormaliseFarValue();
        }
    }

    constexpr void NormaliseFarValue()
    {
        // Only NaN differs from itself. Zero must leave before the loops, since multiplying it
        // would run the power down to its minimum.
        if (decimalValue == 0 || decimalValue != decimalValue) {
            decimalValue = 0;
            powerValue = 0;
            return;
        }
        // Infinity must leave too, as dividing it doesn't make it smaller. The fixed power makes
        // infinities of the same sign equal.
        if (IsInfinite()) {
            powerValue = PowerLimits::max();
            return;
        }
        // 0.005 becomes 5 with the power lowered by one. At the smallest power the mantissa stays
        // below 1, and at the largest the next loop may leave it at 1000 or more.
        while (std::abs(decimalValue) < 1 && powerValue > PowerLimits::min()) {
            decimalValue *= PowerScale;
            --powerValue;
        }
        while (std::abs(decimalValue) >= PowerScale && powerValue < PowerLimits::max()) {
            decimalValue /= PowerScale;
            ++powerValue;
        }
    }

    // The answer when the power doesn't fit: infinity with the mantissa's sign above the top, zero
    // below the bottom or when the mantissa is zero or NaN.
    static constexpr Number BeyondRange(double decimal, bool isOverTop)
    {
        if (decimal == 0 || decimal != decimal || !isOverTop) {
            return Number();
        }
        return Number(decimal > 0 ? Limits::infinity() : -Limits::infinity(), PowerLimits::max());
    }

    // The sum is made on the scale of the smaller operand, where whole amounts are whole numbers.
    static constexpr Number AddSmaller(const Number& large, const Number& small)
    {
        constexpr double scales[] = {1, 1e3, 1e6, 1e9, 1e12, 1e15};
        // Requires large to have the higher or an equal power. Unsigned, because the distance
        // between two powers can exceed the signed range.
        const auto gap =
            static_cast<std::uint64_t>(large.powerValue) - static_cast<std::uint64_t>(small.powerValue);
        if (gap > MaxDigitsPrecision) {
            return large;
        }
        const double scale = scales[gap];
        const double sum = large.decimalValue * scale + small.decimalValue;
        // 1.5 × 1000 + 250 sums to 1750, which reaches the scale and becomes 1.75 × 1000. 1 × 1000
        // − 999 leaves 1, which is stored at the smaller power at once instead of as 0.001 to be
        // normalised.
        return std::abs(sum) >= scale ? Number(sum / scale, large.powerValue) : Number(sum, small.powerValue);
    }

    // Sign first, then power (a larger one is further from zero), then mantissa; free of branches, because
    // amounts of mixed sizes would mispredict most of them.
    constexpr bool IsBelow(const Number& other) const
    {
        const int sign = Sign();
        const int otherSign = other.Sign();
        // For negative amounts a higher power means a smaller value. The complement reverses the
        // order and, unlike a minus, can't overflow at the smallest power: powers 2 and 1 become
        // -3 and -2.
        const std::int64_t rank = sign < 0 ? ~powerValue : powerValue;
        const std::int64_t otherRank = otherSign < 0 ? ~other.powerValue : other.powerValue;
        return (sign < otherSign) |
               ((sign == otherSign) &
                ((rank < otherRank) | ((rank == otherRank) & (decimalValue < other.decimalValue))));
    }
    constexpr int Sign() const { return (decimalValue > 0) - (decimalValue < 0); }

    double decimalValue = 0;
    std::int64_t powerValue = 0;
};

// Defined after the class, because a constexpr object needs the complete type.
inline constexpr Number Number::Zero{};
inline constexpr Number Number::One{1, 0};
// The smallest positive amount: the power can't go lower, so its mantissa stays below 1.
inline constexpr Number Number::Epsilon{std::numeric_limits<double>::denorm_min(),
                                        std::numeric_limits<std::int64_t>::min()};
// The power given here is replaced by the largest one in NormaliseFarValue.
inline constexpr Number Number::Infinity{std::numeric_limits<double>::infinity(), 0};
inline constexpr Number Number::NegativeInfinity{-std::numeric_limits<double>::infinity(), 0};

} // namespace foundation

template <>
struct std::hash<foundation::Number> {
    // Uses the same two fields as ==, so equal numbers have equal hashes.
    std::size_t operator()(const foundation::Number& number) const noexcept
    {
        return (std::hash<double>()(number.DecimalValue()) * 397) ^
               std::hash<std::int64_t>()(number.PowerValue());
    }
};
