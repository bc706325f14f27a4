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

} // namespace

OptionGroup Groups::Time()
{
    return {
        "Time",
        {{"TimeScale", Number{[] { return engine::World::Current().Time().Scale(); },
                              [](double scale) { engine::World::Current().Time().SetScale(scale); }, 1, 100}},
         {"HoursAway", Times(GoAway)}}};
}

} // namespace devtools
