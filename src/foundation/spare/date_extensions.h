#pragma once

#include "foundation/spare/time_provider.h"

#include <cstdint>
#include <string_view>

namespace foundation {

/// Whole seconds since 1970, cut toward zero. Pass UTC: the kind of the date isn't looked at.
constexpr std::int64_t ToUnixTimestamp(engine::DateTime time)
{
    return (time - engine::DateTime::UnixEpoch).Ticks() / engine::TimeSpan::TicksPerSecond;
}
constexpr engine::DateTime FromUnixTimestamp(std::int64_t seconds)
{
    return engine::DateTime::UnixEpoch + engine::TimeSpan::FromSeconds(static_cast<double>(seconds));
}

/// A date that returns every year, written like 12/24 18:30:00. The year -1 is the present one. Throws a
/// FormatError.
engine::DateTime ConvertYearlyDate(std::string_view value, int year = -1,
                                   const IDateTimeProvider& clock = DateTimeProvider::Instance());

} // namespace foundation
