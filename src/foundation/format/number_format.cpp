/*
 * Turns floats and doubles into text and text into doubles. Both FormatNumber overloads end in
 * Format, which settles NaN and infinity first and then chooses the shortest text, the N or D
 * form, or a pattern. The last three get their rounded digits from Digits, which writes a plain
 * '.'; the culture's signs go in afterwards. The current culture is one object shared by the whole
 * process, and SetCurrent replaces its content.
 */
#include "foundation/format/number_format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <system_error>
#include <utility>

namespace foundation {

namespace {

// Digits clamps to this, so "N20" yields 15 decimals, and its buffer can rely on the limit.
constexpr int MaxDecimals = 15;

Culture& CurrentCulture()
{
    // Built at the first call, so static objects elsewhere can format numbers before main; it
    // starts as a copy of Invariant.
    static Culture current = Culture::Invariant();
    return current;
}

void ReplaceDecimalPoint(std::string& text, const Culture& culture)
{
    if (const auto point = text.find('.'); point != std::string::npos) {
        text.replace(point, 1, culture.decimalSign);
    }
}

// std::to_chars without a precision finds the fewest digits for the type it is given, so a float
// must arrive here as a float and not widened to double.
template <class Float>
std::string Shortest(Float value, const Culture& culture)
{
    const double size = std::abs(value);
    // Very small and very large sizes get an exponent: the double 0.000001 becomes 1E-06. The
    // limits also keep the plain form well within the buffer.
    const bool isPlain = size == 0 || (size >= 1e-5 && size < 1e15);
    char buffer[64];
    const auto end = std::to_chars(buffer, std::end(buffer), value,
                                   isPlain ? std::chars_format::fixed : std::chars_format::scientific)
                         .ptr;
    std::string text(buffer, end);
    std::ranges::replace(text, 'e', 'E');
    ReplaceDecimalPoint(text, culture);
    return text;
}

// The digits of a value without its sign, in plain notation.
std::string Digits(double size, int decimals)
{
    decimals = std::clamp(decimals, 0, MaxDecimals);
    const double scale = std::pow(10.0, decimals);
    // Beyond this every double is whole, and scaling could only harm it.
    if (size < 1e15 / scale) {
        // std::round takes halves away from zero, whereas to_chars alone would settle an exact
        // half towards the even digit: 2.5 without decimals is 3 here, not 2.
        size = std::round(size * scale) / scale;
    }
    // Room for the 309 whole digits of the largest double, the point and MaxDecimals decimals.
    char buffer[400];
    return {buffer, std::to_chars(buffer, std::end(buffer), size, std::chars_format::fixed, decimals).ptr};
}

void InsertGroups(std::string& digits, const Culture& culture)
{
    const auto point = std::min(digits.find('.'), digits.size());
    // Works from the right, so an insertion doesn't shift the places still to come: 1234567
    // becomes 1234,567 and then 1,234,567. Stopping above 0 keeps 123 free of a leading sign.
    for (auto place = static_cast<std::ptrdiff_t>(point) - 3; place > 0; place -= 3) {
        digits.insert(static_cast<std::size_t>(place), culture.groupSign);
    }
}

std::string WithGroups(double value, int decimals, const Culture& culture)
{
    std::string digits = Digits(std::abs(value), decimals);
    // A value that rounds to nothing loses its minus: -0.001 with two decimals is 0.00.
    const bool isZero = digits.find_first_not_of("0.") == std::string::npos;
    const auto point = digits.find('.');
    std::string decimalsText =
        point == std::string::npos ? "" : culture.decimalSign + digits.substr(point + 1);
    digits.resize(std::min(point, digits.size()));
    InsertGroups(digits, culture);
    return (value < 0 && !isZero ? "-" : "") + digits + decimalsText;
}

// One part of a pattern such as "+#,0.0#", filled with a value without its sign.
std::string FillPattern(double size, std::string_view pattern, const Culture& culture)
{
    const auto first = pattern.find_first_of("#0");
    // A form without a place for a digit is plain text and stands as it is.
    if (first == std::string_view::npos) {
        return std::string(pattern);
    }
    const auto last = pattern.find_last_of("#0");
    // For 1234.5 in "+#,0.0#" the places are "#,0.0#": at least one whole digit, one fixed decimal
    // and one optional. Digits gives 1234.50, the optional 0 goes, the group sign comes in, and
    // the result is +1,234.5.
    const std::string_view places = pattern.substr(first, last - first + 1);
    const auto point = std::min(places.find('.'), places.size());
    const std::string_view decimalPlaces = point < places.size() ? places.substr(point + 1) : "";
    const auto wholeDigits = static_cast<std::size_t>(std::ranges::count(places.substr(0, point), '0'));
    const auto fixedDecimals = static_cast<std::size_t>(std::ranges::count(decimalPlaces, '0'));

    std::string digits = Digits(size, static_cast<int>(decimalPlaces.size()));
    std::string decimals;
    if (const auto digitsPoint = digits.find('.'); digitsPoint != std::string::npos) {
        decimals = digits.substr(digitsPoint + 1);
        digits.resize(digitsPoint);
    }
    while (decimals.size() > fixedDecimals && decimals.back() == '0') {
        decimals.pop_back();
    }
    // A lone zero is dropped so that '#' shows nothing for it; a '0' place brings it back in the
    // next step.
    if (digits == "0") {
        digits.clear();
    }
    // Padding comes before grouping, so that the added zeros are grouped too: 12 in "0,000" is
    // 0,012.
    if (digits.size() < wholeDigits) {
        digits.insert(0, wholeDigits - digits.size(), '0');
    }
    if (places.substr(0, point).find(',') != std::string_view::npos) {
        InsertGroups(digits, culture);
    }
    if (!decimals.empty()) {
        digits += culture.decimalSign + decimals;
    }
    return std::string(pattern.substr(0, first)) + digits + std::string(pattern.substr(last + 1));
}

std::string WithPattern(double value, std::string_view format, const Culture& culture)
{
    const auto firstEnd = format.find(';');
    const std::string_view positive = format.substr(0, firstEnd);
    if (firstEnd == std::string_view::npos) {
        std::string text = FillPattern(std::abs(value), positive, culture);
        // A single form serves both signs, so the minus is added here, unless nothing but zeros is
        // left of the value.
        const bool hasDigit = text.find_first_of("123456789") != std::string::npos;
        return value < 0 && hasDigit ? "-" + text : text;
    }
    const std::string_view others = format.substr(firstEnd + 1);
    const auto secondEnd = others.find(';');
    if (value == 0 && secondEnd != std::string_view::npos) {
        return FillPattern(0, others.substr(secondEnd + 1), culture);
    }
    // With several forms the pattern carries the sign itself: -5 in "+#;-#;0" fills "-#" with 5.
    // Zero without a third form takes the first.
    return FillPattern(std::abs(value), value < 0 ? others.substr(0, secondEnd) : positive, culture);
}

template <class Float>
std::string Format(Float value, std::string_view format, const Culture& culture)
{
    if (!std::isfinite(value)) {
        return std::isnan(value) ? "NaN" : value > 0 ? "∞" : "-∞";
    }
    if (format.empty() || format == "R" || format == "G") {
        return Shortest(value, culture);
    }
    // The first letter alone decides, so a pattern can't begin with a literal N or D.
    const char kind = format.front();
    if (kind != 'N' && kind != 'D') {
        return WithPattern(value, format, culture);
    }
    // Stays 0 if no number follows the letter, so "N" means no decimals.
    int places = 0;
    std::from_chars(format.data() + 1, format.data() + format.size(), places);
    if (kind == 'N') {
        return WithGroups(value, places, culture);
    }
    std::string digits = Digits(std::abs(value), 0);
    // The width counts digits without the sign: -7 in "D2" is -07.
    digits.insert(0, static_cast<std::size_t>(std::max(0, places - static_cast<int>(digits.size()))), '0');
    return (value < 0 ? "-" : "") + digits;
}

} // namespace

const Culture& Culture::Invariant()
{
    static const Culture invariant{.name = "Invariant"};
    return invariant;
}

const Culture& Culture::Current()
{
    return CurrentCulture();
}

void Culture::SetCurrent(Culture culture)
{
    // Assigns to the shared object, so references obtained from Current earlier show the new
    // culture as well.
    CurrentCulture() = std::move(culture);
}

std::string FormatNumber(double value, std::string_view format, const Culture& culture)
{
    return Format(value, format, culture);
}

std::string FormatNumber(float value, std::string_view format, const Culture& culture)
{
    return Format(value, format, culture);
}

// Reduces the text to the bare form std::from_chars reads and demands that it be used up. Group
// signs aren't removed: with Invariant, "1,234" stops at the comma and throws. An empty text
// throws too.
double ParseDouble(std::string_view text, const Culture& culture)
{
    constexpr std::string_view blanks = " \t\r\n";
    const auto first = text.find_first_not_of(blanks);
    std::string plain(
        first == std::string_view::npos ? "" : text.substr(first, text.find_last_not_of(blanks) - first + 1));
    if (culture.decimalSign != ".") {
        if (const auto sign = plain.find(culture.decimalSign); sign != std::string::npos) {
            plain.replace(sign, culture.decimalSign.size(), ".");
        }
    }
    // std::from_chars accepts a minus but no plus.
    const char* begin = plain.data() + (plain.starts_with('+') ? 1 : 0);
    const char* end = plain.data() + plain.size();
    double value = 0;
    const auto [stop, error] = std::from_chars(begin, end, value);
    // from_chars leaves the value untouched here, so the exponent's sign in the text tells the
    // direction: 1e-400 becomes 0, 1e400 infinity.
    if (error == std::errc::result_out_of_range) {
        const bool isTiny = plain.find("e-") != std::string::npos || plain.find("E-") != std::string::npos;
        value = isTiny ? 0 : std::numeric_limits<double>::infinity();
        return plain.starts_with('-') ? -value : value;
    }
    if (error != std::errc() || stop != end) {
        throw FormatError("\"" + std::string(text) + "\" is no number");
    }
    return value;
}

} // namespace foundation
