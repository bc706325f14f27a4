/*
 * Writes durations as one or two whole numbers with short suffixes. Seconds given as a double are
 * first turned into a TimeSpan, so both kinds of input share the same rules, and negative
 * durations are raised to zero before they are split. The free functions of TimeFormatter pass
 * everything to one shared formatter, whose suffixes are fetched anew whenever the language
 * changes.
 */
#include "foundation/text/time_format.h"

#include "engine/base/log.h"
#include "foundation/text/localization.h"

#include <fmt/format.h>

#include <cmath>

namespace foundation {

using engine::TimeSpan;

namespace {

/// Calls format(span) with the seconds to the nearest millisecond.
template <class Format>
std::string FromSeconds(double seconds, Format format)
{
    // Has to come before the conversion: infinity, or anything beyond the largest TimeSpan, has no
    // count of milliseconds that would fit.
    if (seconds > TimeSpan::MaxValue.TotalSeconds()) {
        engine::Log::Error("Unable to format infinity timespan!");
        return "Infinity";
    }
    // Rounding keeps a tiny error of the double from costing a whole second later, where units are
    // cut: 1.9996 gives 2000 milliseconds and shows as 2 seconds, not 1.
    return format(TimeSpan::FromMilliseconds(std::round(seconds * 1000)));
}

TimeSpan NotNegative(TimeSpan duration)
{
    return duration < TimeSpan::Zero ? TimeSpan::Zero : duration;
}

const BaseTimeFormatter& Formatter()
{
    // Made at the first call, which may load the texts. The handler assigns to this same object,
    // so a reference returned earlier sees the new suffixes too. The subscription is declared
    // after the formatter and so is destroyed before it.
    static BaseTimeFormatter formatter(DefaultTimeLocalizer());
    static const engine::Subscription subscription =
        Localization::OnLocalize().Subscribe([] { formatter = BaseTimeFormatter(DefaultTimeLocalizer()); });
    return formatter;
}

} // namespace

TimeLocalizer DefaultTimeLocalizer()
{
    // These are copies of the texts at this moment. A formatter built from them keeps its suffixes
    // until it is replaced.
    return {.Days = Translate("Main/time_format_day"),
            .Hours = Translate("Main/time_format_hour"),
            .Minutes = Translate("Main/time_format_minute"),
            .Seconds = Translate("Main/time_format_second")};
}

std::string BaseTimeFormatter::Format(TimeSpan duration, TimeFormatterUnit units) const
{
    const TimeSpan span = NotNegative(duration);
    // A unit leads only if it is allowed and not zero; otherwise the next smaller one is tried. If
    // the unit below the leading one isn't allowed, the leading one stands alone: 2 days 5 hours
    // with Days only gives just the 2 days.
    if (Contains(units, TimeFormatterUnit::Days) && span.Days() > 0) {
        if (!Contains(units, TimeFormatterUnit::Hours)) {
            return FormatSingleUnit(span, TimeFormatterUnit::Days);
        }
        return fmt::format("{}{} {:02}{}", span.Days(), suffixes.Days, span.Hours(), suffixes.Hours);
    }
    // Counted from all the ticks, so that days which may not be shown aren't lost: with
    // AllButDays, 2 days and 3 hours begin with 51 hours.
    const std::int64_t hours = span.Ticks() / TimeSpan::TicksPerHour;
    if (Contains(units, TimeFormatterUnit::Hours) && hours > 0) {
        if (!Contains(units, TimeFormatterUnit::Minutes)) {
            return FormatSingleUnit(span, TimeFormatterUnit::Hours);
        }
        return fmt::format("{}{} {:02}{}", hours, suffixes.Hours, span.Minutes(), suffixes.Minutes);
    }
    // The rest is cut, not rounded: 7 minutes 50 seconds without Seconds gives 7 minutes.
    if (!Contains(units, TimeFormatterUnit::Seconds)) {
        return FormatSingleUnit(span, TimeFormatterUnit::Minutes);
    }
    // Again the whole count, so 90 minutes stay 90 when Hours isn't allowed. Nine seconds give 0
    // minutes and 09 seconds, as minutes may be zero here.
    const std::int64_t minutes = span.Ticks() / TimeSpan::TicksPerMinute;
    return fmt::format("{}{} {:02}{}", minutes, suffixes.Minutes, span.Seconds(), suffixes.Seconds);
}

std::string BaseTimeFormatter::FormatSingleUnit(TimeSpan duration, TimeFormatterUnit unit) const
{
    // Whole division drops the rest and doesn't wrap at the next larger unit: 26 hours are 26 in
    // Hours and 1 in Days. None or a combination of units matches no case and gives an empty text.
    const std::int64_t ticks = NotNegative(duration).Ticks();
    switch (unit) {
    case TimeFormatterUnit::Days:
        return std::to_string(ticks / TimeSpan::TicksPerDay) + suffixes.Days;
    case TimeFormatterUnit::Hours:
        return std::to_string(ticks / TimeSpan::TicksPerHour) + suffixes.Hours;
    case TimeFormatterUnit::Minutes:
        return std::to_string(ticks / TimeSpan::TicksPerMinute) + suffixes.Minutes;
    case TimeFormatterUnit::Seconds:
        return std::to_string(ticks / TimeSpan::TicksPerSecond) + suffixes.Seconds;
    default:
        return "";
    }
}

std::string BaseTimeFormatter::FormatSingleUnit(TimeSpan duration) const
{
    using enum TimeFormatterUnit;
    const TimeSpan span = NotNegative(duration);
    // Seconds are the last resort, so a duration under one second, or a negative one, shows as
    // zero seconds rather than as nothing.
    return FormatSingleUnit(span, span.Days() > 0      ? Days
                                  : span.Hours() > 0   ? Hours
                                  : span.Minutes() > 0 ? Minutes
                                                       : Seconds);
}

std::string BaseTimeFormatter::Format(double seconds, TimeFormatterUnit units) const
{
    // The TimeSpan argument picks the other overload, so this doesn't call itself.
    return FromSeconds(seconds, [&](TimeSpan span) { return Format(span, units); });
}

std::string BaseTimeFormatter::FormatSingleUnit(double seconds, TimeFormatterUnit unit) const
{
    return FromSeconds(seconds, [&](TimeSpan span) { return FormatSingleUnit(span, unit); });
}

std::string BaseTimeFormatter::FormatSingleUnit(double seconds) const
{
    return FromSeconds(seconds, [&](TimeSpan span) { return FormatSingleUnit(span); });
}

std::string TimeFormatter::Format(TimeSpan duration, TimeFormatterUnit units)
{
    return Formatter().Format(duration, units);
}
std::string TimeFormatter::Format(double seconds, TimeFormatterUnit units)
{
    return Formatter().Format(seconds, units);
}
std::string TimeFormatter::FormatSingleUnit(TimeSpan duration, TimeFormatterUnit unit)
{
    return Formatter().FormatSingleUnit(duration, unit);
}
std::string TimeFormatter::FormatSingleUnit(double seconds, TimeFormatterUnit unit)
{
    return Formatter().FormatSingleUnit(seconds, unit);
}
std::string TimeFormatter::FormatSingleUnit(TimeSpan duration)
{
    return Formatter().FormatSingleUnit(duration);
}
std::string TimeFormatter::FormatSingleUnit(double seconds)
{
    return Formatter().FormatSingleUnit(seconds);
}

} // namespace foundation
