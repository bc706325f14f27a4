/*
 * Takes the time from the current world if there is one, otherwise from a new clock.
 */
#include "engine/app/now.h"

#include "engine/scene/world.h"

namespace engine {

DateTime UtcNow()
{
    return DateTime(World::Exists() ? World::Current().Time().UtcTicks() : Clock().UtcTicks(),
                    DateTimeKind::Utc);
}

DateTime LocalNow()
{
    return UtcNow().ToLocalTime();
}

} // namespace engine
