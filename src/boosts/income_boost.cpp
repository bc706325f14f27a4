#include "boosts/income_boost.h"

#include "foundation/text/time_format.h"

#include <algorithm>

namespace boosts {

using engine::DateTime;
using engine::TimeSpan;

namespace {

std::string Format(double seconds, bool isPermanent)
{
    using namespace foundation;
    return isPermanent ? "∞" : TimeFormatter::Format(seconds, TimeFormatterUnit::AllButDays);
}

} // namespace

double MaxBoostDuration()
{
    static const double seconds =
        (DateTime(9989, 12, 31, 23, 59, 59, engine::DateTimeKind::Utc) - engine::UtcNow()).TotalSeconds();
    return seconds;
}

double DurationOf(const IncomeBoost& boost)
{
    return boost.IsPermanent() ? MaxBoostDuration() : boost.duration;
}

IncomeBoostActivation Activate(const IncomeBoost& boost)
{
    return {.boostType = boost.type,
            .multiplier = boost.multiplier,
            .duration = DurationOf(boost),
            .id = boost.id,
            .isPermanent = boost.IsPermanent()};
}

DateTime EndDate(const IncomeBoostActivation& boost)
{
    return boost.startDate.AddSeconds(boost.duration);
}

TimeSpan TimeLeft(const IncomeBoostActivation& boost)
{
    return EndDate(boost) - std::max(engine::UtcNow(), boost.startDate);
}

bool HasExpired(const IncomeBoostActivation& boost)
{
    return !boost.isPermanent && TimeLeft(boost) <= TimeSpan::Zero;
}

std::string FormattedDuration(const IncomeBoost& boost)
{
    return Format(boost.duration, boost.IsPermanent());
}

std::string FormattedDuration(const IncomeBoostActivation& boost)
{
    return Format(boost.duration, boost.isPermanent);
}

} // namespace boosts
