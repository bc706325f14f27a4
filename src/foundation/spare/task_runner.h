/*
 * Turns functions into timed jobs whose results come back through futures. Run and Delay both go
 * through RunAt, which wraps the function and queues it with Add for the worker threads. An
 * exception in a function lands in its future, and a job dropped at destruction leaves its future
 * with a broken promise.
 */
#pragma once

#include "engine/base/date_time.h"

#include <chrono>
#include <condition_variable>
#include <functional>
#include <future>
#include <memory>
#include <mutex>
#include <queue>
#include <thread>
#include <vector>

namespace foundation {

/// Runs functions on other threads.
class TaskRunner {
public:
    static TaskRunner& Instance();

    explicit TaskRunner(int threadCount = 2);
    /// What has begun is finished, what waits is dropped.
    ~TaskRunner();

    template <class Function, class Result = std::invoke_result_t<Function>>
    std::future<Result> Run(Function function)
    {
        return RunAt(Clock::now(), std::move(function));
    }
    /// A task that completes after the span.
    std::future<void> Delay(engine::TimeSpan span)
    {
        // Ten ticks make a microsecond: 10,000,000 ticks become 1,000,000 microseconds, one
        // second.
        return RunAt(Clock::now() + std::chrono::microseconds(span.Ticks() / 10), [] {});
    }

private:
    using Clock = std::chrono::steady_clock;

    struct Job {
        Clock::time_point at;
        std::uint64_t order;
        std::function<void()> run;
        bool operator<(const Job& other) const
        {
            // Reversed, because std::priority_queue puts the greatest on top: the earliest job has
            // to count as greatest, and at equal times the one added first.
            return at != other.at ? at > other.at : order > other.order;
        }
    };

    template <class Function, class Result = std::invoke_result_t<Function>>
    std::future<Result> RunAt(Clock::time_point at, Function function)
    {
        // std::function needs a copyable target and a packaged_task can only be moved, hence the
        // shared pointer.
        auto task = std::make_shared<std::packaged_task<Result()>>(std::move(function));
        std::future<Result> result = task->get_future();
        Add(at, [task] { (*task)(); });
        return result;
    }
    void Add(Clock::time_point at, std::function<void()> run);
    void Work();

    std::mutex lock;
    std::condition_variable changed;
    std::priority_queue<Job> jobs;
    std::uint64_t added = 0;
    bool ending = false;
    std::vector<std::thread> threads;
};

} // namespace foundation
