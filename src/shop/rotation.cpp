#include "shop/rotation.h"

#include "engine/scene/now.h"

#include <cmath>

namespace shop::Rotation {

using engine::DateTime;
using engine::TimeSpan;

namespace {

DateTime NextMidnight()
{
    return engine::LocalNow().Date().AddDays(1);
}

} // namespace

bool IsOver(const DateTime& end)
{
    return engine::LocalNow() >= end || end > NextMidnight();
}

DateTime NextEnd(const DateTime& lastEnd, double duration)
{
    constexpr double aDay = 86400;
    const TimeSpan step = TimeSpan::FromSeconds(duration > 0 ? duration : aDay);
    const double passed = std::floor((engine::LocalNow() - lastEnd) / step);
    return std::min(lastEnd + step * (std::max(passed, 0.0) + 1), NextMidnight());
}

} // namespace shop::Rotation
