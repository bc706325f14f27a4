#pragma once

#include "engine/routine/routine.h"

#include <memory>
#include <queue>
#include <vector>

namespace engine {

/// Steps the routines whose waits are over.
class Scheduler {
public:
    ~Scheduler();

    RoutineHandle Start(Object* host, Routine routine);
    RoutineHandle Start(Object* host, std::function<Routine()> routine);
    void StopAll(const Object& host);
    void StopAll();

    /// Wakes everything that was due up to this moment, in the order of the moments, then the waits by frame.
    void Run(double time, double realTime);
    void RunEndOfFrame();
    /// Cuts the routine's present wait short. False once it has ended.
    bool Advance(const RoutineHandle& routine);
    /// For a routine that has to go on while there are no frames: asks at once for the condition that it
    /// waits for. False when there is nothing to go on with yet.
    bool Poll(const RoutineHandle& routine);
    /// Shows how far the visible waits are.
    void Present();

    double Now() const { return now; }
    std::size_t Count() const { return runs.size(); }

private:
    friend class RoutineRun;
    friend class Signal;
    friend class RoutineHandle;

    struct Due {
        double at;
        std::uint64_t order;
        WaitingRoutine who;
        bool operator<(const Due& other) const
        {
            return at != other.at ? at > other.at : order > other.order;
        }
    };
    struct FrameWait {
        WaitingRoutine who;
        int frames;
        std::function<bool()> condition;
    };

    RoutineHandle Begin(std::unique_ptr<RoutineRun> run, Routine routine);
    void Wake(const WaitingRoutine& who);
    void Step(RoutineRun& run);
    void Finish(RoutineRun& run);
    /// Runs what a wait asks for outside the routine. False if that has ended the routine, as what it throws
    /// does.
    template <typename Asked>
    bool Ask(RoutineRun& run, const Asked& asked);
    void WakeDue(std::priority_queue<Due>& queue, double until, bool exact);

    std::vector<std::unique_ptr<RoutineRun>> runs;
    std::priority_queue<Due> timed;
    std::priority_queue<Due> timedReal;
    std::vector<FrameWait> frameWaits;
    std::vector<FrameWait> dueFrameWaits;
    std::vector<WaitingRoutine> endOfFrame;
    std::uint64_t started = 0;
    double now = 0;
    double real = 0;
};

} // namespace engine
