/*
 * Does date and time arithmetic on whole 64-bit ticks, nearly all of it constexpr. Spans made from
 * a number of units or a factor go through FromUnits, which rounds and clamps; sums and
 * differences of spans are checked for overflow. A date does its sums as spans and lets its own
 * constructor cut the result to the calendar. Year, month and day aren't stored but worked out
 * from the ticks on each call. Converting between local time and UTC, and saving or loading local
 * dates, depends on the device's time zone.
 */
#pragma once

#include <chrono>
#include <compare>
#include <cstdint>
#include <limits>

namespace engine {

// A signed length of time in ticks of 100 ns. Sums beyond the range stay at its end.
class TimeSpan {
public:
    static constexpr std::int64_t TicksPerMillisecond = 10'000;
    static constexpr std::int64_t TicksPerSecond = 1000 * TicksPerMillisecond;
    static constexpr std::int64_t TicksPerMinute = 60 * TicksPerSecond;
    static constexpr std::int64_t TicksPerHour = 60 * TicksPerMinute;
    static constexpr std::int64_t TicksPerDay = 24 * TicksPerHour;

    static const TimeSpan Zero;
    static const TimeSpan MinValue;
    static const TimeSpan MaxValue;

    constexpr TimeSpan() = default;
    explicit constexpr TimeSpan(std::int64_t theTicks) : ticks(theTicks) {}
    // Implicit, so that chrono values can stand where a span is expected. Parts finer than a tick
    // are cut off: 250 ns become 2 ticks.
    template <class Rep, class Period>
    constexpr TimeSpan(std::chrono::duration<Rep, Period> duration)
        : ticks(std::chrono::duration_cast<Tick>(duration).count())
    {
    }

    static constexpr TimeSpan FromMilliseconds(double value) { return FromUnits(value, TicksPerMillisecond); }
    static constexpr TimeSpan FromSeconds(double value) { return FromUnits(value, TicksPerSecond); }
    static constexpr TimeSpan FromMinutes(double value) { return FromUnits(value, TicksPerMinute); }
    static constexpr TimeSpan FromHours(double value) { return FromUnits(value, TicksPerHour); }
    static constexpr TimeSpan FromDays(double value) { return FromUnits(value, TicksPerDay); }

    constexpr std::int64_t Ticks() const { return ticks; }

    // The parts are whole numbers cut toward zero, all negative in a negative span.
    constexpr std::int64_t Days() const { return ticks / TicksPerDay; }
    // From here on each part is what the next larger unit leaves over: -90 minutes give Hours() -1
    // and Minutes() -30, while TotalHours() gives -1.5.
    constexpr int Hours() const { return static_cast<int>(ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(ticks / TicksPerSecond % 60); }
    constexpr int Milliseconds() const { return static_cast<int>(ticks / TicksPerMillisecond % 1000); }

    constexpr double TotalDays() const { return static_cast<double>(ticks) / TicksPerDay; }
    constexpr double TotalHours() const { return static_cast<double>(ticks) / TicksPerHour; }
    constexpr double TotalMinutes() const { return static_cast<double>(ticks) / TicksPerMinute; }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / TicksPerSecond; }
    constexpr double TotalMilliseconds() const { return static_cast<double>(ticks) / TicksPerMillisecond; }

    friend constexpr auto operator<=>(const TimeSpan&, const TimeSpan&) = default;

    // Uses the clamped subtraction, since MinValue has no positive counterpart: its negation is
    // MaxValue.
    constexpr TimeSpan operator-() const { return TimeSpan() - *this; }
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b)
    {
        std::int64_t sum = 0;
        // A sum overflows only when both signs agree, so the sign of one tells which end was
        // passed.
        return __builtin_add_overflow(a.ticks, b.ticks, &sum) ? End(a.ticks > 0) : TimeSpan(sum);
    }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b)
    {
        std::int64_t difference = 0;
        // A difference overflows upward only if a negative span is taken away, so the sign of `b`
        // decides.
        return __builtin_sub_overflow(a.ticks, b.ticks, &difference) ? End(b.ticks < 0)
                                                                     : TimeSpan(difference);
    }
    friend constexpr TimeSpan operator*(TimeSpan span, double factor)
    {
        // Worked out as a double, which holds whole ticks exactly up to 2^53, about 28 years;
        // longer spans may come out some ticks off.
        return FromUnits(static_cast<double>(span.ticks) * factor, 1);
    }
    friend constexpr double operator/(TimeSpan a, TimeSpan b)
    {
        return static_cast<double>(a.ticks) / static_cast<double>(b.ticks);
    }
    constexpr TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    constexpr TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }

private:
    using Tick = std::chrono::duration<std::int64_t, std::ratio<1, TicksPerSecond>>;

    static constexpr TimeSpan End(bool isUpper)
    {
        using Limits = std::numeric_limits<std::int64_t>;
        return TimeSpan(isUpper ? Limits::max() : Limits::min());
    }

    static constexpr TimeSpan FromUnits(double value, std::int64_t ticksPerUnit)
    {
        const double exact = value * static_cast<double>(ticksPerUnit);
        // NaN is unequal to itself. It becomes an empty span, since casting it to an integer would
        // be undefined.
        if (exact != exact) {
            return TimeSpan();
        }
        // 2^63 is exact as a double and just too large for the ticks, while -2^63 still fits;
        // hence >= on one side and < on the other. Infinities end here too.
        if (exact >= 0x1p63 || exact < -0x1p63) {
            return End(exact > 0);
        }
        return TimeSpan(RoundToWhole(exact));
    }

    static constexpr std::int64_t RoundToWhole(double value)
    {
        // The cast cuts toward zero and the rest keeps the sign, so halves go away from zero: -2.5
        // gives whole -2, rest -0.5 and thus -3.
        const auto whole = static_cast<std::int64_t>(value);
        const double rest = value - static_cast<double>(whole);
        return whole + (rest >= 0.5) - (rest <= -0.5);
    }

    std::int64_t ticks = 0;
};

inline constexpr TimeSpan TimeSpan::Zero{};
inline constexpr TimeSpan TimeSpan::MinValue{std::numeric_limits<std::int64_t>::min()};
inline constexpr TimeSpan TimeSpan::MaxValue{std::numeric_limits<std::int64_t>::max()};

enum class DateTimeKind { Unspecified = 0, Utc = 1, Local = 2 };

// A date and time of day from the year 1 to the year 9999, in ticks of 100 ns. Dates compare by their ticks,
// whatever their kind. Sums beyond the range stay at its end.
class DateTime {
public:
    static const DateTime MinValue;
    static const DateTime MaxValue;
    static const DateTime UnixEpoch;

    constexpr DateTime() = default;
    // The other constructors and the operators end up here, which keeps the ticks from 0 to
    // MaxTicks.
    explicit constexpr DateTime(std::int64_t theTicks, DateTimeKind theKind = DateTimeKind::Unspecified)
        : ticks(theTicks < 0          ? 0
                : theTicks > MaxTicks ? MaxTicks
                                      : theTicks),
          kind(theKind)
    {
    }
    constexpr DateTime(int year, int month, int day, DateTimeKind theKind = DateTimeKind::Unspecified)
        : DateTime(DaysBefore(year, month, day) * TimeSpan::TicksPerDay, theKind)
    {
    }
    // The time of day is added up unchecked, so hour 24 is midnight of the next day.
    constexpr DateTime(int year, int month, int day, int hour, int minute, int second,
                       DateTimeKind theKind = DateTimeKind::Unspecified)
        : DateTime(DaysBefore(year, month, day) * TimeSpan::TicksPerDay + hour * TimeSpan::TicksPerHour +
                       minute * TimeSpan::TicksPerMinute + second * TimeSpan::TicksPerSecond,
                   theKind)
    {
    }
    // The UTC date of a moment of the system clock.
    explicit DateTime(std::chrono::system_clock::time_point moment);

    constexpr std::int64_t Ticks() const { return ticks; }
    constexpr DateTimeKind Kind() const { return kind; }

    constexpr int Year() const { return static_cast<int>(Calendar().year()); }
    constexpr int Month() const { return static_cast<int>(static_cast<unsigned>(Calendar().month())); }
    constexpr int Day() const { return static_cast<int>(static_cast<unsigned>(Calendar().day())); }
    constexpr int Hour() const { return TimeOfDay().Hours(); }
    constexpr int Minute() const { return TimeOfDay().Minutes(); }
    constexpr int Second() const { return TimeOfDay().Seconds(); }
    constexpr TimeSpan TimeOfDay() const { return TimeSpan(ticks % TimeSpan::TicksPerDay); }
    constexpr DateTime Date() const { return DateTime(ticks - ticks % TimeSpan::TicksPerDay, kind); }

    // Changes the label alone: 12:00 stays 12:00, whatever the zone.
    constexpr DateTime WithKind(DateTimeKind newKind) const { return DateTime(ticks, newKind); }
    // Unspecified dates count as local when made universal, and as universal when made local.
    DateTime ToUniversalTime() const;
    DateTime ToLocalTime() const;

    // The form of every saved date: ticks in bits 0 to 61, the kind above. Local dates are stored as the same
    // moment in UTC, so that they survive a journey to another time zone.
    std::int64_t ToBinary() const;
    // A local date gets the offset of the zone it is read in: 12:00 saved one hour ahead of UTC is
    // stored as 11:00 and comes back as 13:00 where the offset is two hours.
    static DateTime FromBinary(std::int64_t value);

    constexpr DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    constexpr DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    constexpr DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    constexpr DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }

    friend constexpr DateTime operator+(DateTime date, TimeSpan span)
    {
        // Adding TimeSpan::MaxValue stops first at the 64-bit end and then at MaxTicks, where a
        // plain sum of ticks would overflow.
        return DateTime((TimeSpan(date.ticks) + span).Ticks(), date.kind);
    }
    friend constexpr DateTime operator-(DateTime date, TimeSpan span)
    {
        return DateTime((TimeSpan(date.ticks) - span).Ticks(), date.kind);
    }
    // Can't overflow, as both counts lie from 0 to MaxTicks. Kinds are ignored, so bring both
    // dates to the same one first.
    friend constexpr TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a.ticks - b.ticks); }
    constexpr DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    constexpr DateTime& operator-=(TimeSpan span) { return *this = *this - span; }

    friend constexpr bool operator==(DateTime a, DateTime b) { return a.ticks == b.ticks; }
    friend constexpr auto operator<=>(DateTime a, DateTime b) { return a.ticks <=> b.ticks; }

private:
    // The last tick of the year 9999. It is below 2^62, which leaves the top two bits free for the
    // kind in ToBinary.
    static constexpr std::int64_t MaxTicks = 3'155'378'975'999'999'999;

    static constexpr std::chrono::sys_days FirstDay{std::chrono::year(1) / 1 / 1};

    static constexpr std::int64_t DaysBefore(int year, int month, int day)
    {
        // Only the first of the month goes through the calendar, so the month must be 1 to 12. The
        // day is merely counted on: 31 February 2023 becomes 3 March.
        const auto first = std::chrono::year(year) / month / 1;
        return (std::chrono::sys_days(first) - FirstDay).count() + day - 1;
    }
    constexpr std::chrono::sys_days SysDays() const
    {
        return FirstDay + std::chrono::days(ticks / TimeSpan::TicksPerDay);
    }
    constexpr std::chrono::year_month_day Calendar() const { return SysDays(); }

    std::int64_t ticks = 0;
    DateTimeKind kind = DateTimeKind::Unspecified;
};

inline constexpr DateTime DateTime::MinValue{};
// The constructor cuts this down to MaxTicks.
inline constexpr DateTime DateTime::MaxValue{std::numeric_limits<std::int64_t>::max()};
inline constexpr DateTime DateTime::UnixEpoch{1970, 1, 1, DateTimeKind::Utc};

// How far the device's local time is ahead of UTC at a moment given in UTC.
TimeSpan LocalOffsetAt(DateTime utc);

} // namespace engine
