#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"

#include <chrono>
#include <coroutine>
#include <functional>
#include <future>
#include <memory>
#include <utility>

namespace foundation {

/// Lets a coroutine of any kind go on on the main thread: `co_await MainThread::Context();`
struct SynchronizationContextAwaiter {
    bool await_ready() const;
    void await_suspend(std::coroutine_handle<> waiting) const;
    void await_resume() const {}
};

namespace detail {
template <class Action>
auto ScheduleTask(Action action, const std::function<void(std::function<void()>)>& schedule)
{
    using Result = std::invoke_result_t<Action>;
    auto task = std::make_shared<std::packaged_task<Result()>>(std::move(action));
    std::future<Result> result = task->get_future();
    schedule([task] { (*task)(); });
    return result;
}
} // namespace detail

/// Runs what belongs on the thread of the frame loop there: at once when called from it, else in the next
/// frame, in order of arrival. Everything but this class and pure values may only be touched on that thread.
class MainThread final : public engine::Component {
public:
    /// Makes the calling thread the main one. A second call changes nothing.
    static void Initialize(bool keepAlive = true);
    static bool IsOnMainThread();
    static SynchronizationContextAwaiter Context() { return {}; }
    static void Schedule(std::function<void()> action);
    /// The same with a result. What the action throws comes out of the task.
    template <class Action>
    static auto ScheduleTask(Action action)
    {
        return detail::ScheduleTask(std::move(action), Schedule);
    }
    static void Destroy();

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;
};

inline bool SynchronizationContextAwaiter::await_ready() const
{
    return MainThread::IsOnMainThread();
}
inline void SynchronizationContextAwaiter::await_suspend(std::coroutine_handle<> waiting) const
{
    MainThread::Schedule(waiting);
}

template <class Result>
bool IsReady(const std::future<Result>& task)
{
    return task.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

/// Lets a routine wait for a task: `co_await Completion(task); use(task.get());`
template <class Result>
engine::Until Completion(const std::future<Result>& task)
{
    return {[&task] { return IsReady(task); }};
}

} // namespace foundation
