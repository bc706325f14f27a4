/*
 * Offers the main thread's functions through an interface, so that code can be handed another
 * implementation. MainThreadWrapper passes each call on and has no state of its own, so all its
 * objects act on the same dispatcher.
 */
#pragma once

#include "foundation/thread/main_thread.h"

namespace foundation {

/// The dispatcher as an object, for code that gets it handed in.
class IMainThread {
public:
    virtual ~IMainThread() = default;
    virtual bool IsOnMainThread() const = 0;
    virtual void Initialize(bool keepAlive) = 0;
    virtual void Schedule(std::function<void()> action) = 0;
    // A template can't be virtual. It sends its work through Schedule, so an implementation that
    // overrides Schedule decides about tasks too.
    template <class Action>
    auto ScheduleTask(Action action)
    {
        return detail::ScheduleTask(std::move(action),
                                    [this](std::function<void()> run) { Schedule(std::move(run)); });
    }
    virtual void Destroy() = 0;
};

class MainThreadWrapper final : public IMainThread {
public:
    bool IsOnMainThread() const override { return MainThread::IsOnMainThread(); }
    void Initialize(bool keepAlive) override { MainThread::Initialize(keepAlive); }
    void Schedule(std::function<void()> action) override { MainThread::Schedule(std::move(action)); }
    void Destroy() override { MainThread::Destroy(); }
};

} // namespace foundation
