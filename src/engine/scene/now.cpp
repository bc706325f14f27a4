#include "engine/scene/now.h"

#include "engine/scene/world.h"

namespace engine {

DateTime UtcNow()
{
    return World::Exists() ? World::Current().Time().UtcNow() : Clock().UtcNow();
}

DateTime LocalNow()
{
    return UtcNow().ToLocalTime();
}

double RealNow()
{
    return World::Current().Time().RealTime();
}

} // namespace engine
