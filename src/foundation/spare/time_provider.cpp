/*
 * Passes questions about date and game time on to the engine. The current world is looked up at
 * each call and not kept, so a change of world needs no new provider.
 */
#include "foundation/spare/time_provider.h"

#include "engine/scene/now.h"
#include "engine/scene/world.h"

namespace foundation {

DateTimeProvider& DateTimeProvider::Instance()
{
    // Made at the first call, which C++ keeps to one construction even with several threads.
    static DateTimeProvider instance;
    return instance;
}

engine::DateTime DateTimeProvider::UtcNow() const
{
    return engine::UtcNow();
}

TimeProvider& TimeProvider::Instance()
{
    static TimeProvider instance;
    return instance;
}

double TimeProvider::Time() const
{
    return engine::World::Current().Time().Time();
}
double TimeProvider::DeltaTime() const
{
    return engine::World::Current().Time().Delta();
}
double TimeProvider::TimeScale() const
{
    return engine::World::Current().Time().Scale();
}
void TimeProvider::SetTimeScale(double scale)
{
    engine::World::Current().Time().SetScale(scale);
}

} // namespace foundation
