/*
 * Checks text cutting, URL escaping, conversion of dates and the hash of a record. The expected
 * values fix the exact form, since mail programs and other systems read the results. A test clock
 * supplies the present year where a date lacks one.
 */
#include "foundation/format/number_format.h"
#include "foundation/spare/date_extensions.h"
#include "foundation/spare/hash.h"
#include "foundation/test_providers.h"
#include "foundation/text/string_extensions.h"

#include <doctest/doctest.h>

#include <vector>

using namespace foundation;

TEST_CASE("texts are cut and compared")
{
    CHECK(Truncate("abcdef", 3) == "abc");
    // Counts characters, not bytes, so a Japanese letter is never cut in two.
    CHECK(Truncate("日本語", 2) == "日本");
    CHECK(Truncate("日本語", 100) == "日本語");
    CHECK(Truncate("abc", -1).empty());
    CHECK(StartsWithAnyCase("Super_Worker_07", "super_worker_"));
    CHECK_FALSE(StartsWithAnyCase("super", "super_worker_"));
}

TEST_CASE("mails carry any text")
{
    // A space becomes %20, not a plus sign, and the hexadecimal digits are lower case.
    CHECK(EscapeURL("a b+c") == "a%20b%2bc");
    CHECK(EscapeURL("é\n") == "%c3%a9%0a");
    CHECK(GetEmailString("a@b.c", "x&y", "1") == "mailto:a@b.c?subject=x%26y&body=1");
}

TEST_CASE("dates of other systems")
{
    using engine::DateTime;
    // Fractions are dropped towards zero: 1.9 gives 1, and -0.5 gives 0 rather than -1.
    CHECK(ToUnixTimestamp(DateTime::UnixEpoch.AddSeconds(1.9)) == 1);
    CHECK(ToUnixTimestamp(DateTime::UnixEpoch.AddSeconds(-0.5)) == 0);
    CHECK(FromUnixTimestamp(1'700'000'000) == DateTime(2023, 11, 14, 22, 13, 20));
    CHECK(FromUnixTimestamp(0).Kind() == engine::DateTimeKind::Utc);

    const TestDateTimeProvider clock;
    // A year of -1 takes the year from the clock, here 2026.
    CHECK(ConvertYearlyDate("12/24 18:30:00", -1, clock) == DateTime(2026, 12, 24, 18, 30, 0));
    // In turn: no time, a day February lacks, a letter in the month, an hour past 23 and a
    // negative hour.
    for (const char* text :
         {"12/24", "02/30 00:00:00", "1x/24 18:30:00", "12/24 24:30:00", "12/24 -1:30:00"}) {
        CHECK_THROWS_AS(ConvertYearlyDate(text, 2025), FormatError);
    }
}

TEST_CASE("a record's mark follows its content")
{
    // The 16 bytes of MD5 take 24 characters in Base64.
    CHECK(GetMD5Hash(std::vector{1, 2}).size() == 24);
    CHECK(GetMD5Hash(std::vector{1, 2}) != GetMD5Hash(std::vector{1, 3}));
}
