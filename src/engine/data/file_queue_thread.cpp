#include "engine/base/log.h"
#include "engine/data/file_queue.h"

namespace fs = std::filesystem;

namespace engine {

FileQueue::FileQueue()
    : onError([](const fs::path&, const std::exception& error) { Log::Error("[Files] {}", error.what()); }),
      thread([this] { Run(); })
{
}

FileQueue::~FileQueue()
{
    {
        const std::lock_guard lock(mutex);
        closing = true;
    }
    changed.notify_all();
    thread.join();
}

void FileQueue::Wait()
{
    std::unique_lock lock(mutex);
    changed.wait(lock, [this] { return jobs.empty(); });
}

void FileQueue::Push(Job job)
{
    {
        const std::lock_guard lock(mutex);
        jobs.push_back(std::move(job));
    }
    changed.notify_all();
}

void FileQueue::Run()
{
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return closing || !jobs.empty(); });
        if (jobs.empty()) {
            return;
        }
        Job& job = jobs.front(); // a deque keeps it in place while others are added
        const ErrorHandler report = onError;
        lock.unlock();
        try {
            job.work();
        } catch (const std::exception& error) {
            report(job.path, error);
        }
        lock.lock();
        jobs.pop_front();
        changed.notify_all();
    }
}

} // namespace engine
