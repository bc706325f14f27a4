#include "engine/base/date_time.h"

#include <algorithm>
#include <ctime>

namespace engine {

namespace {

constexpr std::uint64_t TicksMask = 0x3FFF'FFFF'FFFF'FFFF;
constexpr std::uint64_t UtcMark = 0x4000'0000'0000'0000;
constexpr std::uint64_t LocalMark = 0x8000'0000'0000'0000;

/// How far a local time is from UTC.
TimeSpan OffsetOf(DateTime local)
{
    // The offset belongs to the moment that is looked for; a second look is right.
    const TimeSpan guess = LocalOffsetAt(local);
    const TimeSpan offset = LocalOffsetAt(local - guess);
    // An hour that is skipped, which may be a day's first, counts as its end: else that day would begin in
    // the one before.
    const bool isSkipped = LocalOffsetAt(local - offset) != offset;
    return isSkipped ? std::min(guess, offset) : offset;
}

} // namespace

TimeSpan LocalOffsetAt(DateTime utc)
{
    const auto seconds =
        static_cast<std::time_t>((utc - DateTime::UnixEpoch).Ticks() / TimeSpan::TicksPerSecond);
    std::tm local{};
    return localtime_r(&seconds, &local) ? TimeSpan(std::chrono::seconds(local.tm_gmtoff)) : TimeSpan();
}

DateTime::DateTime(std::chrono::system_clock::time_point moment)
    : DateTime(UnixEpoch.ticks + TimeSpan(moment.time_since_epoch()).Ticks(), DateTimeKind::Utc)
{
}

DateTime DateTime::ToUniversalTime() const
{
    return kind == DateTimeKind::Utc ? *this : (*this - OffsetOf(*this)).WithKind(DateTimeKind::Utc);
}

DateTime DateTime::ToLocalTime() const
{
    return kind == DateTimeKind::Local ? *this : (*this + LocalOffsetAt(*this)).WithKind(DateTimeKind::Local);
}

std::int64_t DateTime::ToBinary() const
{
    auto bits = static_cast<std::uint64_t>(ticks);
    if (kind == DateTimeKind::Utc) {
        bits |= UtcMark;
    }
    if (kind == DateTimeKind::Local) {
        // Near the year 1 the moment in UTC can lie before the calendar begins; it wraps into the 62 bits.
        bits = (static_cast<std::uint64_t>(ticks - OffsetOf(*this).Ticks()) & TicksMask) | LocalMark;
    }
    return static_cast<std::int64_t>(bits);
}

DateTime DateTime::FromBinary(std::int64_t value)
{
    const auto bits = static_cast<std::uint64_t>(value);
    auto storedTicks = static_cast<std::int64_t>(bits & TicksMask);
    if (!(bits & LocalMark)) {
        return DateTime(storedTicks, bits & UtcMark ? DateTimeKind::Utc : DateTimeKind::Unspecified);
    }
    if (storedTicks > static_cast<std::int64_t>(TicksMask) - TimeSpan::TicksPerDay) {
        storedTicks -= static_cast<std::int64_t>(TicksMask) + 1;
    }
    const TimeSpan offset = LocalOffsetAt(DateTime(storedTicks));
    return DateTime(storedTicks + offset.Ticks(), DateTimeKind::Local);
}

} // namespace engine
