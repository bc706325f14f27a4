#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"

#include <chrono>
#include <functional>
#include <future>
#include <memory>
#include <utility>

namespace foundation {

/// Runs what belongs on the thread of the frame loop there: at once when called from it, else in the next
/// frame, in order of arrival. Everything but this class and pure values may only be touched on that thread.
class MainThread final : public engine::Component {
public:
    /// Makes the calling thread the main one. A second call changes nothing.
    static void Initialize(bool keepAlive = true);
    static bool IsOnMainThread();
    static void Schedule(std::function<void()> action);
    /// The same with a result. What the action throws comes out of the task.
    template <class Action, class Result = std::invoke_result_t<Action>>
    static std::future<Result> ScheduleTask(Action action)
    {
        auto task = std::make_shared<std::packaged_task<Result()>>(std::move(action));
        std::future<Result> result = task->get_future();
        Schedule([task] { (*task)(); });
        return result;
    }
    static void Destroy();

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;
};

/// The dispatcher as an object, for code that gets it handed in.
class IMainThread {
public:
    virtual ~IMainThread() = default;
    virtual bool IsOnMainThread() const = 0;
    virtual void Initialize(bool keepAlive) = 0;
    virtual void Schedule(std::function<void()> action) = 0;
    virtual void Destroy() = 0;
};

class MainThreadWrapper final : public IMainThread {
public:
    bool IsOnMainThread() const override { return MainThread::IsOnMainThread(); }
    void Initialize(bool keepAlive) override { MainThread::Initialize(keepAlive); }
    void Schedule(std::function<void()> action) override { MainThread::Schedule(std::move(action)); }
    void Destroy() override { MainThread::Destroy(); }
};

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
