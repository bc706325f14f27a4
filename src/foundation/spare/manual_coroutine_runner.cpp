/*
 * Steps one routine by hand: StartCoroutine only stores it, the first MoveNext starts it in the
 * current world's scheduler, and later calls advance it there.
 */
#include "foundation/spare/manual_coroutine_runner.h"

#include "engine/scene/world.h"

namespace foundation {

void ManualCoroutineRunner::StartCoroutine(engine::Routine routine)
{
    StopCoroutine();
    held = std::move(routine);
    waiting = true;
}

void ManualCoroutineRunner::StopCoroutine()
{
    run.Stop();
    held = {};
    waiting = false;
}

bool ManualCoroutineRunner::MoveNext()
{
    engine::Scheduler& routines = engine::World::Current().Routines();
    if (std::exchange(waiting, false)) {
        run = routines.Start(nullptr, std::exchange(held, {}));
        return run.IsRunning();
    }
    return routines.Advance(run);
}

void ManualCoroutineRunner::MoveToEnd()
{
    // The break is asked only while the routine still runs; without one, an endless routine never
    // returns.
    while (MoveNext() && !(moveToEndBreak && moveToEndBreak())) {
    }
}

} // namespace foundation
