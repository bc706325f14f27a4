#pragma once

#include "engine/base/date_time.h"

#include <string>

namespace foundation {

enum class TimeFormatterUnit {
    None = 1,
    Seconds = 2,
    Minutes = 4,
    Hours = 8,
    Days = 16,
    All = ~None,
    AllButDays = All & ~Days,
};

/// True when the two share a unit.
constexpr bool Contains(TimeFormatterUnit source, TimeFormatterUnit flags)
{
    return (static_cast<int>(source) & static_cast<int>(flags)) != 0;
}

/// What follows the number of each unit.
struct TimeLocalizer {
    std::string Days;
    std::string Hours;
    std::string Minutes;
    std::string Seconds;
};
/// In the current language.
TimeLocalizer DefaultTimeLocalizer();

/// Durations for small places: 2d 05h, 7m 09s, 3h. What is over shows as zero, what never ends as "Infinity".
class BaseTimeFormatter {
public:
    explicit BaseTimeFormatter(TimeLocalizer localizer) : suffixes(std::move(localizer)) {}

    /// The two largest units among those allowed.
    std::string Format(engine::TimeSpan duration, TimeFormatterUnit units = TimeFormatterUnit::All) const;
    std::string Format(double seconds, TimeFormatterUnit units = TimeFormatterUnit::All) const;
    /// The whole number of one unit.
    std::string FormatSingleUnit(engine::TimeSpan duration, TimeFormatterUnit unit) const;
    std::string FormatSingleUnit(double seconds, TimeFormatterUnit unit) const;
    /// The largest unit that isn't zero.
    std::string FormatSingleUnit(engine::TimeSpan duration) const;
    std::string FormatSingleUnit(double seconds) const;

private:
    TimeLocalizer suffixes;
};

/// The same in the player's language; follows its changes.
namespace TimeFormatter {

std::string Format(engine::TimeSpan duration, TimeFormatterUnit units = TimeFormatterUnit::All);
std::string Format(double seconds, TimeFormatterUnit units = TimeFormatterUnit::All);
std::string FormatSingleUnit(engine::TimeSpan duration, TimeFormatterUnit unit);
std::string FormatSingleUnit(double seconds, TimeFormatterUnit unit);
std::string FormatSingleUnit(engine::TimeSpan duration);
std::string FormatSingleUnit(double seconds);

} // namespace TimeFormatter

} // namespace foundation
