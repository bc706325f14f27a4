#include "engine/base/date_time.h"

#include <doctest/doctest.h>

#include <cstdlib>
#include <ctime>
#include <string>

using namespace engine;

namespace {

struct TimeZone {
    explicit TimeZone(const char* name)
    {
        if (const char* value = std::getenv("TZ")) {
            previous = value;
        }
        setenv("TZ", name, 1);
        tzset();
    }
    ~TimeZone()
    {
        previous.empty() ? unsetenv("TZ") : setenv("TZ", previous.c_str(), 1);
        tzset();
    }
    std::string previous;
};

} // namespace

TEST_CASE("dates know their calendar")
{
    const DateTime leapDay(2024, 2, 29, 13, 5, 9, DateTimeKind::Utc);
    CHECK(leapDay.Ticks() == 638'448'087'090'000'000);
    CHECK(leapDay.Year() == 2024);
    CHECK(leapDay.Month() == 2);
    CHECK(leapDay.Day() == 29);
    CHECK(leapDay.Hour() == 13);
    CHECK(leapDay.AddDays(1).Date() == DateTime(2024, 3, 1));
    CHECK(DateTime::MinValue.Year() == 1);
    CHECK(DateTime::MaxValue.Year() == 9999);
    CHECK(DateTime::MaxValue.AddDays(1) == DateTime::MaxValue);
    CHECK(DateTime::MinValue - TimeSpan::MaxValue == DateTime::MinValue);
    CHECK(DateTime::UnixEpoch.Ticks() == 621'355'968'000'000'000);
}

TEST_CASE("spans have parts and totals and stay in range")
{
    const TimeSpan span = TimeSpan::FromSeconds(-90061.5);
    CHECK(span.Days() == -1);
    CHECK(span.Hours() == -1);
    CHECK(span.Minutes() == -1);
    CHECK(span.Seconds() == -1);
    CHECK(span.TotalSeconds() == -90061.5);
    CHECK(TimeSpan::FromSeconds(1e300) == TimeSpan::MaxValue);
    CHECK(TimeSpan::FromSeconds(0.0 / 0.0) == TimeSpan::Zero);
    CHECK(TimeSpan::MaxValue + TimeSpan(1) == TimeSpan::MaxValue);
    CHECK(-TimeSpan::MinValue == TimeSpan::MaxValue);
}

TEST_CASE("a saved date comes back as the same moment")
{
    const TimeZone zone("EST5EDT,M3.2.0,M11.1.0");
    const DateTime utc(2024, 7, 1, 12, 0, 0, DateTimeKind::Utc);
    CHECK(utc.ToLocalTime().Hour() == 8);
    CHECK(utc.ToLocalTime().ToUniversalTime() == utc);
    CHECK(DateTime::MinValue.ToBinary() == 0);
    CHECK(utc.ToBinary() == (utc.Ticks() | 0x4000'0000'0000'0000));
    CHECK(utc.ToLocalTime().ToBinary() < 0);
    for (const DateTime date :
         {utc, utc.ToLocalTime(), utc.WithKind(DateTimeKind::Unspecified),
          DateTime(1, 1, 1, DateTimeKind::Local), DateTime(2024, 1, 31, DateTimeKind::Local)}) {
        const DateTime read = DateTime::FromBinary(date.ToBinary());
        CHECK(read == date);
        CHECK(read.Kind() == date.Kind());
    }

    const std::int64_t saved = utc.ToLocalTime().ToBinary();
    const TimeZone elsewhere("JST-9");
    CHECK(DateTime::FromBinary(saved).Hour() == 21);
    CHECK(DateTime::FromBinary(0x3FFF'FFFF'FFFF'FFFF) == DateTime::MaxValue);
    CHECK(DateTime::FromBinary(-1).Kind() == DateTimeKind::Local);
}

TEST_CASE("a day whose first hour is skipped begins with its second")
{
    for (const char* zone : {"<-04>4<-03>,M9.1.6/24,M4.1.6/24", "EET-2EEST,M9.1.0/0,M10.5.4/24"}) {
        CAPTURE(zone);
        const TimeZone place(zone);
        const DateTime midnight(2026, 9, 6, DateTimeKind::Local);
        CHECK(midnight.ToUniversalTime().ToLocalTime() == midnight.AddHours(1));
        CHECK(DateTime::FromBinary(midnight.ToBinary()) == midnight.AddHours(1));
        CHECK(midnight.ToUniversalTime().AddSeconds(-1).ToLocalTime() == midnight.AddSeconds(-1));
    }
}
