#include "engine/scene/now.h"

#include "engine/scene/world.h"

#include <algorithm>

namespace engine {

DateTime UtcNow()
{
    return World::Exists() ? World::Current().Time().UtcNow() : Clock().UtcNow();
}

DateTime LocalNow()
{
    return UtcNow().ToLocalTime();
}

TimeSpan TimeSince(DateTime& past)
{
    const DateTime now = UtcNow();
    past = std::min(past, now);
    return now - past;
}

TimeSpan TimeUntil(DateTime& awaited, TimeSpan longest)
{
    const DateTime now = UtcNow();
    awaited = std::min(awaited, now + longest);
    return awaited - now;
}

double RealNow()
{
    return World::Current().Time().RealTime();
}

} // namespace engine
