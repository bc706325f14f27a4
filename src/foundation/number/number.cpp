/*
 * Converts Number to double, int and text, and reads it back from text. ToNiceString and Truncate
 * share TakeDigits, which cuts a mantissa to its leading digits. ToScientificString and Parse are
 * a pair: both use the Invariant culture by default and translate between powers of ten and powers
 * of 1000.
 */
#include "foundation/number/number.h"

#include "foundation/format/number_format.h"
#include "foundation/number/mathn.h"

#include <charconv>
#include <exception>
#include <iterator>

namespace foundation {

namespace {

// The first digits of a mantissa: digits / 10^decimals.
struct LeadingDigits {
    double digits;
    // Negative when fewer digits are kept than stand before the point: 456 cut to one digit is 4
    // with -2 decimals, meaning 400.
    int decimals;
};

// Indexes go up to 15, which is why Truncate clamps its precision to that.
constexpr double PowersOfTen[] = {1,   1e1, 1e2,  1e3,  1e4,  1e5,  1e6,  1e7,
                                  1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15};

// Rounding to `precision` further places gives back what representation took away (1.2399999999 is 1.24).
LeadingDigits TakeDigits(double mantissa, int precision)
{
    const double size = std::abs(mantissa);
    const int wholeDigits = size < 10 ? 1 : size < 100 ? 2 : 3;
    const int decimals = precision - wholeDigits;
    const double scaled =
        decimals >= 0 ? mantissa * PowersOfTen[decimals] : mantissa / PowersOfTen[-decimals];
    const double noise = PowersOfTen[precision];
    // With precision 3, 1.2399999999 is scaled to 123.99999999, rounds to 124 and stays 124, while
    // 1.239 is scaled to 123.9 and is cut to 123. The result can reach 1000, as for 999.9999, and
    // callers have to cope with that.
    return {std::trunc(std::round(scaled * noise) / noise), decimals};
}

// False for zero, for infinity and for mantissas left out of range because the power had reached
// its limit.
bool IsNormal(const Number& value)
{
    const double size = std::abs(value.DecimalValue());
    return size >= 1 && size < Number::PowerScale;
}

std::string Infinite(double mantissa)
{
    return mantissa > 0 ? "∞" : "-∞";
}

} // namespace

namespace Mathn {

Number Truncate(const Number& value, int precision)
{
    if (!IsNormal(value)) {
        return value;
    }
    const auto [digits, decimals] = TakeDigits(value.DecimalValue(), std::clamp(precision, 1, 15));
    const double mantissa = decimals >= 0 ? digits / PowersOfTen[decimals] : digits * PowersOfTen[-decimals];
    // The constructor normalises, so a mantissa that came out as 1000 moves up one power.
    return Number(mantissa, value.PowerValue());
}

} // namespace Mathn

double Number::ToDouble() const
{
    // 1000^102 is 1e306 and still fits a double; 1000^103 doesn't.
    constexpr int largestScale = 102;
    if (powerValue == 0 || IsInfinite()) {
        return decimalValue;
    }
    if (powerValue > 0) {
        return decimalValue * std::pow(PowerScale, static_cast<double>(powerValue));
    }
    const double size = -static_cast<double>(powerValue);
    if (size <= largestScale) {
        return decimalValue / std::pow(PowerScale, size);
    }
    // Two divisions, because a single divisor would be infinite and turn values such as 1 ×
    // 1000^-103, which a double can still hold, into 0.
    return decimalValue / std::pow(PowerScale, largestScale) / std::pow(PowerScale, size - largestScale);
}

Number::operator int() const
{
    using IntLimits = std::numeric_limits<int>;
    // 1001 is kept as 1.001 × 1000, which is a little less.
    constexpr double noise = 1e-6;
    const double value = ToDouble();
    // The noise follows the value's sign, so negative amounts are treated alike. Clamping comes
    // before the cast, because converting a double outside the range of int is undefined; infinity
    // ends at the limits.
    return static_cast<int>(
        std::clamp<double>(value + std::copysign(noise, value), IntLimits::min(), IntLimits::max()));
}

std::string Number::ToNiceString(bool truncateApproximatelyZero, std::string_view format) const
{
    if (IsInfinite()) {
        return Infinite(decimalValue);
    }
    // Amounts below one have a negative power. 91.9 × 1000^-1 gives the digits 919 with one
    // decimal, and 919 / (10 × 1000) is 0.0919 before the format is applied.
    if (powerValue < 0 || decimalValue == 0) {
        if (truncateApproximatelyZero) {
            return FormatNumber(0.0, format);
        }
        // In one division: a second one would leave noise behind, as in 0.09190000000000001.
        const auto [digits, decimals] = TakeDigits(decimalValue, Mathn::DefaultComparisonPrecision);
        return FormatNumber(digits /
                            (PowersOfTen[decimals] * std::pow(PowerScale, -static_cast<double>(powerValue))));
    }
    // Infinity and amounts below one are gone by now, so this catches mantissas of 1000 and more
    // at the largest power.
    if (!IsNormal(*this)) {
        return ToScientificString();
    }

    // Hundreds of counters are printed each second, so the few digits are written by hand.
    auto [signedDigits, decimals] = TakeDigits(decimalValue, Mathn::DefaultComparisonPrecision);
    int digits = static_cast<int>(std::abs(signedDigits));
    std::int64_t power = powerValue;
    // 999.9999 comes back as 1000 without decimals and has to read 1K, not 1000.
    if (digits == 1000 && decimals == 0) {
        digits = 1;
        ++power;
    }
    // Drops trailing zeros: 150 with two decimals becomes 15 with one, printed as 1.5.
    while (decimals > 0 && digits % 10 == 0) {
        digits /= 10;
        --decimals;
    }
    char buffer[16];
    char* end = buffer;
    if (signedDigits < 0) {
        *end++ = '-';
    }
    const int scale = decimals == 2 ? 100 : decimals == 1 ? 10 : 1;
    end = std::to_chars(end, std::end(buffer), digits / scale).ptr;
    std::string text(buffer, end);
    if (decimals > 0) {
        text += Culture::Current().decimalSign;
        if (decimals == 2) {
            text += static_cast<char>('0' + digits / 10 % 10);
        }
        text += static_cast<char>('0' + digits % 10);
    }
    // The index is the power. The blank at 0 is a filler that isn't printed; from 5 on
    // GetPowerName supplies letters.
    constexpr std::string_view shortNames = " KMBT";
    if (power >= static_cast<std::int64_t>(shortNames.size())) {
        text += GetPowerName(power);
    } else if (power > 0) {
        text += shortNames[static_cast<std::size_t>(power)];
    }
    return text;
}

std::string Number::ToString(std::string_view format) const
{
    return ToString(format, Culture::Current());
}

std::string Number::ToString(std::string_view format, const Culture& culture) const
{
    return FormatNumber(decimalValue, format, culture) + "*1000ˆ" + std::to_string(powerValue);
}

std::string Number::ToScientificString() const
{
    // Neither word contains an 'e', so Parse hands it whole to ParseDouble, which reads it as
    // infinity.
    if (IsInfinite()) {
        return decimalValue > 0 ? "Infinity" : "-Infinity";
    }
    if (powerValue == 0) {
        return FormatNumber(decimalValue, "R", Culture::Invariant());
    }
    double mantissa = decimalValue;
    int extraTens = 0;
    // Moves the mantissa below 10 and counts the tens: 12.5 × 1000^2 becomes 1.25 with 1 extra
    // ten, so the exponent is 2 × 3 + 1 and the text 1.25E+7.
    for (; std::abs(mantissa) >= 10; ++extraTens) {
        mantissa /= 10;
    }
    // Wider than 64 bits, because three times the largest power has to fit.
    const __int128 exponent = static_cast<__int128>(powerValue) * 3 + extraTens;
    std::string digits;
    for (auto rest = exponent < 0 ? -exponent : exponent; rest > 0; rest /= 10) {
        digits.insert(digits.begin(), static_cast<char>('0' + static_cast<int>(rest % 10)));
    }
    return FormatNumber(mantissa, "R", Culture::Invariant()) + (exponent < 0 ? "E-" : "E+") +
           (digits.empty() ? "0" : digits);
}

Number Number::Parse(std::string_view text)
{
    return Parse(text, Culture::Invariant());
}

// The exponent is read apart from the mantissa, so amounts beyond the range of double survive:
// 1E+400 is 10 × 1000^133. Without an exponent the whole text goes through ParseDouble.
Number Number::Parse(std::string_view text, const Culture& culture)
{
    try {
        const auto mark = text.find_first_of("eE");
        if (mark == std::string_view::npos) {
            return Number(ParseDouble(text, culture));
        }
        std::string_view exponentText = text.substr(mark + 1);
        // std::from_chars takes no plus, but ToScientificString writes one.
        if (exponentText.starts_with('+')) {
            exponentText.remove_prefix(1);
        }
        std::int64_t exponent = 0;
        const char* end = exponentText.data() + exponentText.size();
        const auto [stop, error] = std::from_chars(exponentText.data(), end, exponent);
        if (error != std::errc() || stop != end) {
            throw FormatError("\"" + std::string(exponentText) + "\" is no exponent");
        }
        const double mantissa = ParseDouble(text.substr(0, mark), culture);
        // Remainder and quotient both round towards zero and so belong together: exponent 7 is 10
        // × 1000^2, and -7 is a division by 10 at 1000^-2.
        const auto tens = exponent % 3;
        return Number(tens < 0 ? mantissa / PowersOfTen[-tens] : mantissa * PowersOfTen[tens], exponent / 3);
    } catch (const FormatError&) {
        // The outer error names the full text and the culture; the inner one, kept nested, says
        // which piece failed.
        std::throw_with_nested(
            FormatError("Failed to parse Number: " + std::string(text) + ", Culture: " + culture.name));
    }
}

std::string Number::GetPowerName(std::int64_t power)
{
    constexpr std::string_view shortNames[] = {"", "K", "M", "B", "T"};
    constexpr std::int64_t firstLetters = std::size(shortNames);
    if (power < firstLetters) {
        return std::string(power > 0 ? shortNames[power] : "");
    }
    // Letters start at power 5 with aa and have at least two places, so they can't be mistaken for
    // K, M, B or T. Power 30 is az, 31 is wrong by one more letter: ba follows at place 26.
    const std::int64_t place = power - firstLetters;
    // Filled from the end, since the last letter is found first; the largest power needs 14
    // letters.
    char buffer[16];
    char* begin = std::end(buffer);
    *--begin = static_cast<char>('a' + place % 26);
    // Letters count like spreadsheet columns: after z comes aa, so every digit is one more than in base 26.
    for (std::int64_t rest = place / 26 + 1; rest > 0; rest = (rest - 1) / 26) {
        *--begin = static_cast<char>('a' + (rest - 1) % 26);
    }
    return {begin, std::end(buffer)};
}

} // namespace foundation
