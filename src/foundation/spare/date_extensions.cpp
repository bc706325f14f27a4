/*
 * Reads a date without a year from fixed positions in the text and completes it with the given
 * year or the clock's. Unreadable numbers, impossible days and times out of range all end in the
 * same FormatError.
 */
#include "foundation/spare/date_extensions.h"

#include "foundation/format/number_format.h"

#include <array>
#include <charconv>
#include <chrono>

namespace foundation {

engine::DateTime ConvertYearlyDate(std::string_view value, int year, const IDateTimeProvider& clock)
{
    constexpr std::size_t length = 14;
    std::array<int, 5> parts{}; // month, day, hour, minute, second
    bool valid = value.size() >= length;
    for (std::size_t i = 0; i < parts.size() && valid; ++i) {
        // Two digits and a separator make three characters, so in 12/24 18:30:00 the minute, part
        // 3, starts at 9.
        const char* text = value.data() + 3 * i;
        valid = std::from_chars(text, text + 2, parts[i]).ptr == text + 2;
    }
    const auto [month, day, hour, minute, second] = parts;
    const int actualYear = year == -1 ? clock.Now().Year() : year;
    const auto date = std::chrono::year(actualYear) / month / day;
    // Whether a day exists depends on the year: 02/29 passes for 2024 and throws for 2023.
    if (!valid || !date.ok() || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 ||
        second > 59) {
        throw FormatError("\"" + std::string(value) + "\" is no date within a year");
    }
    return {actualYear, month, day, hour, minute, second};
}

} // namespace foundation
