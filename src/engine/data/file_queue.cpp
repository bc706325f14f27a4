#include "engine/data/file_queue.h"

#include "engine/base/log.h"
#include "engine/data/file.h"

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

void FileQueue::Write(fs::path path, std::string content, std::function<void()> written)
{
    auto work = [path, content = std::move(content), written = std::move(written)] {
        WriteFile(path, content);
        if (written) {
            written();
        }
    };
    Push({std::move(path), std::move(work)});
}

void FileQueue::Delete(fs::path path)
{
    auto work = [path] {
        fs::remove(TemporaryPath(path));
        fs::remove(path);
    };
    Push({std::move(path), std::move(work)});
}

void FileQueue::Copy(fs::path from, fs::path to, bool overwrite)
{
    auto work = [from = std::move(from), to, overwrite] {
        if (!overwrite && fs::exists(to)) {
            throw fs::filesystem_error("there is a file already", to,
                                       std::make_error_code(std::errc::file_exists));
        }
        if (const auto content = ReadFile(from)) {
            WriteFile(to, *content);
        } else {
            throw fs::filesystem_error("nothing to copy", from,
                                       std::make_error_code(std::errc::no_such_file_or_directory));
        }
    };
    Push({std::move(to), std::move(work)});
}

void FileQueue::Wait()
{
    std::unique_lock lock(mutex);
    changed.wait(lock, [this] { return jobs.empty(); });
}

void FileQueue::OnError(ErrorHandler handler)
{
    const std::lock_guard lock(mutex);
    onError = std::move(handler);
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

FileQueue& Files()
{
    static FileQueue queue;
    return queue;
}

} // namespace engine
