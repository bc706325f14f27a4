#pragma once

#include "engine/base/ref.h"

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

class Object;
class RoutineRun;

/// A timed routine: a coroutine that waits for time, frames, conditions, signals and other routines.
///
/// Waits are exact: each begins at the very moment at which the one before ended, not at the frame that
/// noticed it, and routines wake in the order of these moments. What is produced therefore doesn't depend on
/// the frame rate. `engine::Now()` tells that moment.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    explicit Routine(Handle made) : coroutine(made) {}
    Routine(Routine&& other) noexcept : coroutine(std::exchange(other.coroutine, {})) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(coroutine, other.coroutine);
        return *this;
    }
    ~Routine()
    {
        if (coroutine) {
            coroutine.destroy();
        }
    }

    /// Awaiting a routine runs it inside the one that waits, from its first step on and with no frame lost.
    auto operator co_await() const noexcept;

private:
    friend class RoutineRun;
    friend class Scheduler;
    Handle coroutine;
};

struct Routine::promise_type {
    RoutineRun* run = nullptr;
    std::coroutine_handle<> caller;
    std::exception_ptr error;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct BackToCaller {
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle ended) const noexcept;
        void await_resume() const noexcept {}
    };
    BackToCaller final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
};

/// Names a started routine; knows when that has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(RoutineRun* started) : run(started) {}
    bool IsRunning() const;
    explicit operator bool() const { return IsRunning(); }
    /// Ends the routine and everything it waits on. It may stop itself: its step goes on to the next wait.
    void Stop();

private:
    friend class RoutineRun;
    friend class Scheduler;
    Ref<RoutineRun> run;
};

/// The moment at which the running step happens; between steps the time of the frame. Scaled seconds.
double Now();

/// A routine in one of its waits: it may have gone on or ended by the time it is to be woken.
struct WaitingRoutine {
    Ref<RoutineRun> run;
    std::uint64_t wait;
};

/// Wakes whoever waits for it, at the moment of the call.
class Signal {
public:
    void Raise();

private:
    friend class RoutineRun;
    std::vector<WaitingRoutine> waiting;
};

// What a routine can wait for.

struct Seconds {
    double length; ///< scaled; zero or less costs a frame
};
struct RealSeconds {
    double length;
};
struct Frames {
    int count = 1;
};
inline constexpr Frames NextFrame{1};
struct EndOfFrame {};
/// Asked once a frame, from the next frame on.
struct Until {
    std::function<bool()> condition;
};
/// Lasts the given scaled seconds and shows its progress from 0 to 1. The function is for the eye only: it
/// runs in frames that somebody sees, and once with 1 at the end.
struct During {
    double length;
    std::function<void(float)> show;
};

/// One started routine with everything it awaits.
class RoutineRun final : public Trackable {
public:
    RoutineRun(Object* hostedBy, std::uint64_t startOrder) : host(hostedBy), order(startOrder) {}

    bool IsStopped() const { return stopped; }

    // Called by the waits below, from inside the routine's step.
    void Park(Routine::Handle leaf, const Seconds& wait);
    void Park(Routine::Handle leaf, const RealSeconds& wait);
    void Park(Routine::Handle leaf, const Frames& wait);
    void Park(Routine::Handle leaf, const EndOfFrame& wait);
    void Park(Routine::Handle leaf, Until wait);
    void Park(Routine::Handle leaf, During wait);
    void Park(Routine::Handle leaf, Signal& signal);
    void Park(Routine::Handle leaf, const RoutineHandle& other);

private:
    friend class Scheduler;
    friend class Signal;
    friend class RoutineHandle;

    bool IsDone() const { return stopped || !root.coroutine || root.coroutine.done(); }
    std::uint64_t BeginWait(Routine::Handle waiting);

    std::function<Routine()> source; // outlives the coroutine made from it
    Routine root;
    std::coroutine_handle<> leaf;
    Object* host;
    std::uint64_t order;
    std::uint64_t wait = 0; // counts waits, so that a late wake-up for an earlier one is told apart
    During during{};
    double duringStart = 0;
    Signal ended;
    std::size_t index = 0; // in the scheduler's list
    int stepping = 0;
    bool stopped = false;
};

namespace detail {

template <typename What>
struct Awaiter {
    What what;
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle leaf)
    {
        RoutineRun& run = *leaf.promise().run;
        if (!run.IsStopped()) {
            run.Park(leaf, std::forward<What>(what));
        }
    }
    void await_resume() const noexcept {}
};

} // namespace detail

inline auto operator co_await(Seconds wait)
{
    return detail::Awaiter<Seconds>{wait};
}
inline auto operator co_await(RealSeconds wait)
{
    return detail::Awaiter<RealSeconds>{wait};
}
inline auto operator co_await(Frames wait)
{
    return detail::Awaiter<Frames>{wait};
}
inline auto operator co_await(EndOfFrame wait)
{
    return detail::Awaiter<EndOfFrame>{wait};
}
inline auto operator co_await(Until wait)
{
    return detail::Awaiter<Until>{std::move(wait)};
}
inline auto operator co_await(During wait)
{
    return detail::Awaiter<During>{std::move(wait)};
}
inline auto operator co_await(Signal& signal)
{
    return detail::Awaiter<Signal&>{signal};
}
/// Waits until a routine that runs on its own has ended or was stopped.
inline auto operator co_await(RoutineHandle other)
{
    return detail::Awaiter<RoutineHandle>{other};
}

inline auto Routine::operator co_await() const noexcept
{
    struct Nested {
        Handle inner;
        bool await_ready() const noexcept { return !inner; }
        std::coroutine_handle<> await_suspend(Handle outer) const noexcept
        {
            RoutineRun* run = outer.promise().run;
            if (run->IsStopped()) {
                return std::noop_coroutine();
            }
            inner.promise().run = run;
            inner.promise().caller = outer;
            return inner;
        }
        void await_resume() const
        {
            if (inner && inner.promise().error) {
                std::rethrow_exception(inner.promise().error);
            }
        }
    };
    return Nested{coroutine};
}

inline std::coroutine_handle<> Routine::promise_type::BackToCaller::await_suspend(Handle ended) const noexcept
{
    const promise_type& promise = ended.promise();
    // A stopped caller never resumes, also when what it waited on still came to its end.
    return promise.caller && !promise.run->IsStopped() ? promise.caller : std::noop_coroutine();
}

} // namespace engine
