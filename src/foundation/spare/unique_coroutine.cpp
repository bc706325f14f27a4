/*
 * Runs one routine at a time on a host component and tells a run's own end from a stop. Begin
 * numbers the run and wraps the source in Run, which reports to Finish with that number. Stop
 * raises the number, so a run that was replaced finds a mismatch and raises no event.
 */
#include "foundation/spare/unique_coroutine.h"

#include "engine/base/log.h"
#include "engine/scene/object.h"

#include <stdexcept>

namespace foundation {

std::unique_ptr<UniqueCoroutine> UniqueCoroutine::StartNew(engine::Component& host, engine::Routine routine)
{
    auto made = std::make_unique<UniqueCoroutine>(host);
    // The caller has to keep the result, since its destructor stops the run.
    made->Start(std::move(routine));
    return made;
}

bool UniqueCoroutine::CanStart() const
{
    return host && host->Owner().IsActive();
}

void UniqueCoroutine::Start(engine::Routine routine)
{
    Begin(std::move(routine));
}

void UniqueCoroutine::Start(std::function<engine::Routine()> routine)
{
    Begin(std::move(routine));
}

void UniqueCoroutine::Stop()
{
    ++runNumber;
    starting = false;
    run.Stop();
}

template <class Source>
void UniqueCoroutine::Begin(Source source)
{
    if (!host) {
        throw std::logic_error("The component that runs this routine is not set");
    }
    // Comes before the test of the host, so even a refused start ends the previous run.
    Stop();
    if (!CanStart()) {
        engine::Log::Error("A routine can't start on {}, which is switched off", host->Owner().Name());
        return;
    }
    const std::uint64_t number = runNumber;
    const engine::Ref<UniqueCoroutine> self(this);
    starting = true;
    engine::RoutineHandle started = host->Start(Run(self, number, std::move(source)));
    // The first step has run: it may have ended, stopped or restarted this, or destroyed it.
    if (self && runNumber == number) {
        starting = false;
        run = started;
    } else {
        started.Stop();
    }
}

template <class Source>
engine::Routine UniqueCoroutine::Run(engine::Ref<UniqueCoroutine> owner, std::uint64_t number, Source source)
{
    if constexpr (std::is_same_v<Source, engine::Routine>) {
        co_await source;
    } else {
        // The source is a parameter by value and so lives in this coroutine's frame, captures
        // included, until the routine ends.
        co_await source();
    }
    if (owner) {
        owner->Finish(number);
    }
}

void UniqueCoroutine::Finish(std::uint64_t number)
{
    if (runNumber == number) {
        starting = false;
        // Cleared before the event, so that a handler may start a new run without having it
        // overwritten here.
        run = {};
        OnCoroutineFullyExecuted.Raise();
    }
}

} // namespace foundation
