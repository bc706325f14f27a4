#include "devtools/options/groups.h"
#include "engine/app/application.h"
#include "engine/scene/now.h"

namespace devtools {

namespace {

/// As if the game had been left for that long.
void GoAway(int hours)
{
    engine::Application& game = engine::Application::Current();
    engine::Clock& clock = game.GetWorld().Time();
    game.OnPause();
    clock.Simulate(clock.UtcNow().AddHours(hours));
    game.OnResume();
}

/// As if the player had set his device's clock, with the game before him. Backwards too.
void MoveClock(double hours)
{
    engine::Clock& clock = engine::World::Current().Time();
    clock.Simulate(clock.UtcNow().AddHours(hours));
}

} // namespace

OptionGroup Groups::Time()
{
    return {
        "Time",
        {{"TimeScale", Number{[] { return engine::World::Current().Time().Scale(); },
                              [](double scale) { engine::World::Current().Time().SetScale(scale); }, 1, 100}},
         {"HoursAway", Times(GoAway)},
         {"MoveClock", Number{[] { return 0.0; }, MoveClock, -1e5, 1e5}}}};
}

} // namespace devtools
