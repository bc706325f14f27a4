#include "engine/scene/scheduler.h"

#include "engine/base/guard.h"
#include "engine/scene/world.h"

#include <algorithm>
#include <string>

namespace engine {

double Now()
{
    return World::Current().Routines().Now();
}

bool RoutineHandle::IsRunning() const
{
    return run && !run->IsStopped();
}

void RoutineHandle::Stop()
{
    if (RoutineRun* stopping = run.Get(); stopping && !stopping->stopped) {
        World::Current().Routines().Finish(*stopping);
    }
    run = nullptr;
}

void Signal::Raise()
{
    if (waiting.empty()) {
        return;
    }
    Scheduler& scheduler = World::Current().Routines();
    for (const WaitingRoutine& who : std::exchange(waiting, {})) {
        scheduler.Wake(who);
    }
}

std::uint64_t RoutineRun::BeginWait(Routine::Handle waiting)
{
    leaf = waiting;
    return ++wait;
}

void RoutineRun::Park(Routine::Handle waiting, const Seconds& seconds)
{
    if (seconds.length > 0) {
        Scheduler& scheduler = World::Current().Routines();
        scheduler.timed.push({scheduler.now + seconds.length, order, {this, BeginWait(waiting)}});
    } else {
        Park(waiting, NextFrame);
    }
}

void RoutineRun::Park(Routine::Handle waiting, const RealSeconds& seconds)
{
    Scheduler& scheduler = World::Current().Routines();
    scheduler.timedReal.push({scheduler.real + seconds.length, order, {this, BeginWait(waiting)}});
}

void RoutineRun::Park(Routine::Handle waiting, const Frames& frames)
{
    World::Current().Routines().frameWaits.push_back({{this, BeginWait(waiting)}, frames.count, nullptr});
}

void RoutineRun::Park(Routine::Handle waiting, const EndOfFrame&)
{
    World::Current().Routines().endOfFrame.push_back({this, BeginWait(waiting)});
}

void RoutineRun::Park(Routine::Handle waiting, Until until)
{
    World::Current().Routines().frameWaits.push_back(
        {{this, BeginWait(waiting)}, 1, std::move(until.condition)});
}

void RoutineRun::Park(Routine::Handle waiting, During shown)
{
    World& world = World::Current();
    during = std::move(shown);
    duringStart = world.Routines().now;
    if (!world.IsPresenting() || during.length <= 0 ||
        world.Routines().Ask(*this, [this] { during.show(0); })) {
        Park(waiting, Seconds{during.length});
    }
}

void RoutineRun::Park(Routine::Handle waiting, Signal& signal)
{
    signal.waiting.push_back({this, BeginWait(waiting)});
}

void RoutineRun::Park(Routine::Handle waiting, const RoutineHandle& other)
{
    if (other.IsRunning()) {
        Park(waiting, other.run->ended);
    } else {
        Park(waiting, NextFrame);
    }
}

Scheduler::~Scheduler()
{
    StopAll();
}

RoutineHandle Scheduler::Start(Object* host, Routine routine)
{
    return Begin(std::make_unique<RoutineRun>(host, ++started), std::move(routine));
}

RoutineHandle Scheduler::Start(Object* host, std::function<Routine()> routine)
{
    auto run = std::make_unique<RoutineRun>(host, ++started);
    run->source = std::move(routine);
    Routine made = run->source();
    return Begin(std::move(run), std::move(made));
}

RoutineHandle Scheduler::Begin(std::unique_ptr<RoutineRun> made, Routine routine)
{
    RoutineRun& run = *made;
    const RoutineHandle handle(&run);
    run.root = std::move(routine);
    run.root.coroutine.promise().run = &run;
    run.leaf = run.root.coroutine;
    run.index = runs.size();
    runs.push_back(std::move(made));
    Step(run);
    return handle;
}

template <typename Asked>
bool Scheduler::Ask(RoutineRun& run, const Asked& asked)
{
    ++run.stepping; // what is asked may stop the routine
    try {
        asked();
    } catch (...) {
        run.root.coroutine.promise().error = std::current_exception();
        run.stopped = true;
    }
    --run.stepping;
    if (!run.stopped) {
        return true;
    }
    if (run.stepping == 0) {
        Finish(run);
    }
    return false;
}

void Scheduler::Step(RoutineRun& run)
{
    if (run.during.show) {
        const During shown = std::exchange(run.during, {});
        if (!Ask(run, [&] { shown.show(1); })) {
            return;
        }
    }
    ++run.stepping;
    run.leaf.resume();
    --run.stepping;
    if (run.IsDone() && run.stepping == 0) {
        Finish(run);
    }
}

void Scheduler::Finish(RoutineRun& run)
{
    run.stopped = true;
    if (run.stepping > 0) {
        return; // its frames are still on the stack; Step comes back here once they have returned
    }
    if (const std::exception_ptr error = run.root.coroutine.promise().error) {
        try {
            std::rethrow_exception(error);
        } catch (...) {
            LogFailure(run.host ? "A routine of " + run.host->Path() : "A routine");
        }
    }
    const std::unique_ptr<RoutineRun> gone = std::move(runs[run.index]);
    if (run.index + 1 != runs.size()) {
        runs[run.index] = std::move(runs.back());
        runs[run.index]->index = run.index;
    }
    runs.pop_back();
    gone->ended.Raise();
}

void Scheduler::StopAll(const Object& host)
{
    std::vector<RoutineHandle> hosted;
    for (const auto& run : runs) {
        if (run->host == &host) {
            hosted.emplace_back(run.get());
        }
    }
    for (RoutineHandle& handle : hosted) {
        handle.Stop();
    }
}

void Scheduler::StopAll()
{
    std::vector<RoutineHandle> all;
    for (const auto& run : runs) {
        all.emplace_back(run.get());
    }
    for (RoutineHandle& handle : all) {
        handle.Stop();
    }
}

void Scheduler::Wake(const WaitingRoutine& who)
{
    // Through the queue, so that everybody wakes in order and never inside the waker's own step.
    if (const RoutineRun* run = who.run.Get()) {
        timed.push({now, run->order, who});
    }
}

void Scheduler::WakeDue(std::priority_queue<Due>& queue, double until, bool exact)
{
    while (!queue.empty() && queue.top().at <= until) {
        const Due due = queue.top();
        queue.pop();
        RoutineRun* run = due.who.run.Get();
        if (run && !run->stopped && run->wait == due.who.wait) {
            if (exact) {
                now = std::max(now, due.at);
            }
            Step(*run);
        }
    }
}

void Scheduler::Run(double time, double realTime)
{
    WakeDue(timed, time, true);
    now = time;
    real = realTime;
    WakeDue(timedReal, realTime, false);
    dueFrameWaits.swap(frameWaits);
    for (FrameWait& wait : dueFrameWaits) {
        RoutineRun* run = wait.who.run.Get();
        if (!run || run->stopped || run->wait != wait.who.wait) {
            continue;
        }
        bool isOver = --wait.frames <= 0;
        if (isOver && wait.condition && !Ask(*run, [&] { isOver = wait.condition(); })) {
            continue;
        }
        if (isOver) {
            Step(*run);
        } else {
            frameWaits.push_back(std::move(wait));
        }
    }
    dueFrameWaits.clear();
    WakeDue(timed, time, true);
}

bool Scheduler::Advance(const RoutineHandle& routine)
{
    if (routine.IsRunning()) {
        RoutineRun& run = *routine.run;
        ++run.wait; // whatever was to wake it comes too late
        Step(run);
    }
    return routine.IsRunning();
}

bool Scheduler::Poll(const RoutineHandle& routine)
{
    RoutineRun* const run = routine.IsRunning() ? routine.run.Get() : nullptr;
    const auto found = std::ranges::find_if(frameWaits, [run](const FrameWait& waiting) {
        return run && waiting.who.run.Get() == run && waiting.who.wait == run->wait;
    });
    if (found == frameWaits.end()) {
        return false;
    }
    bool isOver = !found->condition;
    const std::function<bool()> condition = found->condition;
    if (condition && !Ask(*run, [&] { isOver = condition(); })) {
        return false;
    }
    return isOver && Advance(routine);
}

void Scheduler::RunEndOfFrame()
{
    for (const WaitingRoutine& who : std::exchange(endOfFrame, {})) {
        if (RoutineRun* run = who.run.Get(); run && !run->stopped && run->wait == who.wait) {
            Step(*run);
        }
    }
}

void Scheduler::Present()
{
    for (std::size_t i = 0; i < runs.size(); ++i) {
        RoutineRun& run = *runs[i];
        if (run.during.show && run.during.length > 0) {
            const double share = std::clamp((now - run.duringStart) / run.during.length, 0.0, 1.0);
            Ask(run, [&] { run.during.show(static_cast<float>(share)); });
        }
    }
}

} // namespace engine
