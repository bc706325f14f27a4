/*
 * Worker threads share one queue, sorted by due time, under a single lock and condition variable.
 * Add wakes them, and Work waits for the earliest job or runs it once it is due.
 */
#include "foundation/spare/task_runner.h"

namespace foundation {

TaskRunner& TaskRunner::Instance()
{
    static TaskRunner instance;
    return instance;
}

TaskRunner::TaskRunner(int threadCount)
{
    for (int i = 0; i < threadCount; ++i) {
        threads.emplace_back([this] { Work(); });
    }
}

TaskRunner::~TaskRunner()
{
    {
        const std::lock_guard guard(lock);
        // Set under the lock, or a worker between its test of the flag and its wait would miss the
        // wake-up.
        ending = true;
    }
    changed.notify_all();
    for (std::thread& thread : threads) {
        thread.join();
    }
}

void TaskRunner::Add(Clock::time_point at, std::function<void()> run)
{
    {
        const std::lock_guard guard(lock);
        jobs.push({at, ++added, std::move(run)});
    }
    changed.notify_all();
}

void TaskRunner::Work()
{
    std::unique_lock guard(lock);
    while (!ending) {
        if (jobs.empty()) {
            changed.wait(guard);
        } else if (const auto at = jobs.top().at; at > Clock::now()) {
            changed.wait_until(guard, at);
        } else {
            const Job job = jobs.top();
            jobs.pop();
            // The lock is free while the job runs, so the job may add others.
            guard.unlock();
            job.run();
            guard.lock();
        }
    }
}

} // namespace foundation
