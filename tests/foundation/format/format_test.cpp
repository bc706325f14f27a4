/*
 * Pins down the exact texts that the formatters produce for numbers, durations, sizes, percentages
 * and filled templates. Most cases sit on an edge, such as a value that rounds up into the next
 * unit, a negative zero, an overflow or a wrong placeholder. Where a formatter logs instead of
 * throwing, the test announces the error first.
 */
#include "expected_errors.h"
#include "foundation/format/value_format.h"
#include "foundation/spare/more_formats.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "foundation/text/time_format.h"

#include <doctest/doctest.h>

#include <limits>

using namespace foundation;

TEST_CASE("numbers follow their format")
{
    const Culture german{.name = "Deutsch", .decimalSign = ",", .groupSign = "."};
    struct Row {
        double value;
        const char* format;
        const char* text;
    };
    // Halves round away from zero, so 12.5 gives 13, and a negative value that rounds to zero
    // loses its minus. A format with semicolons has one section each for positive, negative and
    // zero.
    for (const Row& row :
         {Row{1234567.891, "N2", "1,234,567.89"}, Row{12.5, "N0", "13"}, Row{-0.001, "N2", "0.00"},
          Row{-1234, "N0", "-1,234"}, Row{5, "D2", "05"}, Row{123, "D2", "123"}, Row{0, "0.00", "0.00"},
          Row{1234567, "#,0", "1,234,567"}, Row{5, "+#;-#;0", "+5"}, Row{-5, "+#;-#;0", "-5"},
          Row{0, "+#;-#;0", "0"}, Row{1.5, "0.##", "1.5"}, Row{1e21, "R", "1E+21"}, Row{0.1, "", "0.1"},
          Row{1e300, "N0", nullptr}}) {
        const std::string text = FormatNumber(row.value, row.format);
        CAPTURE(text);
        // A row without a text checks only the length: 1e300 has 301 digits and 100 group signs,
        // 401 characters in all.
        CHECK((row.text ? text == row.text : text.size() > 300));
    }
    CHECK(FormatNumber(1234567.5, "N1", german) == "1.234.567,5");
    // A float is written with its own shortest digits. Widened to double first, it would show
    // 0.10000000149011612.
    CHECK(FormatNumber(0.1f) == "0.1");
    CHECK(ParseDouble(" +1.5e3 ") == 1500);
    CHECK(ParseDouble("1e999") == std::numeric_limits<double>::infinity());
    CHECK_THROWS_AS(ParseDouble("1,5"), FormatError);
}

TEST_CASE("durations show two units")
{
    const ExpectedErrors errors{"Unable to format infinity timespan!"};
    const BaseTimeFormatter time({.Days = "d", .Hours = "h", .Minutes = "m", .Seconds = "s"});
    using enum TimeFormatterUnit;
    // Only the largest unit and the next one are shown, the second with two digits, so the 7
    // minutes are dropped. Without days, the same span is 2 * 24 + 5 = 53 hours.
    CHECK(time.Format(2 * 86400 + 5 * 3600 + 420) == "2d 05h");
    CHECK(time.Format(2 * 86400 + 5 * 3600 + 420, AllButDays) == "53h 07m");
    CHECK(time.Format(5 * 3600 + 7 * 60 + 9) == "5h 07m");
    CHECK(time.Format(429) == "7m 09s");
    CHECK(time.Format(0) == "0m 00s");
    // The seconds are rounded before they are split into units, or this would read "0m 60s". Whole
    // units are cut, however: 3599 seconds are 0 hours.
    CHECK(time.Format(59.9996) == "1m 00s");
    CHECK(time.Format(90'000, Days) == "1d");
    CHECK(time.FormatSingleUnit(3599, Hours) == "0h");
    CHECK(time.FormatSingleUnit(5400, Minutes) == "90m");
    CHECK(time.FormatSingleUnit(47 * 3600) == "1d");
    CHECK(time.FormatSingleUnit(45) == "45s");

    // Negative spans and NaN count as zero, while a span that is too long becomes "Infinity" and
    // logs the expected error.
    CHECK(time.Format(engine::DateTime::MinValue - engine::DateTime(2024, 1, 1)) == "0m 00s");
    CHECK(time.FormatSingleUnit(-5) == "0s");
    CHECK(time.Format(std::numeric_limits<double>::quiet_NaN()) == "0m 00s");
    CHECK(time.Format(1e12) == "Infinity");
    CHECK(time.FormatSingleUnit(1e12, Hours) == "Infinity");
}

TEST_CASE("sizes, percentages and signs")
{
    CHECK(ByteFormatter::Format(999, 0) == "999 bytes");
    CHECK(ByteFormatter::Format(1536, 1) == "1.5 KB");
    // 1,023,999 bytes are 999.999 KB, which would round to 1000 KB, so the next unit takes over.
    CHECK(ByteFormatter::Format(1'023'999, 0) == "1 MB");
    // PB is the last unit: 2^64 bytes divided by 2^50 leave 16,384.
    CHECK(ByteFormatter::Format(std::numeric_limits<std::uint64_t>::max(), 0) == "16,384 PB");
    CHECK(NumberFormatter::ToSpacedThousandString(1234567) == "1 234 567");
    CHECK(NumberFormatter::ToSpacedThousandString(-123) == "-123");
    using enum NumberFormatter::PercentSign;
    CHECK(NumberFormatter::ToPercentString(0.155f, With, 1) == "15.5%");
    CHECK(NumberFormatter::ToPositivePercentString(0.2f) == "+20%");
    CHECK(NumberFormatter::ToInversePercentString(0.25f, Without) == "75");
    CHECK(NumberFormatter::ToSign(0).empty());
}

TEST_CASE("texts are filled, and a wrong placeholder never stops the game")
{
    const ExpectedErrors errors{"don't fit its 1 arguments"};
    CHECK(FormatText("{0} of {1:N1} {{x}}", "one", 2.25) == "one of 2.3 {x}");
    CHECK(FormatText("{0}", Number(1234)) == "1.23K");
    // With a single argument, a wrong index, a lone brace or an open placeholder returns the text
    // unchanged and logs an error.
    for (const char* text : {"{1}", "{", "}", "{x}", "{0"}) {
        CHECK(FormatText(text, 5) == text);
    }
}
