#pragma once

#include <condition_variable>
#include <deque>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <system_error>
#include <thread>

namespace engine {

/// Does all writing of files on one thread, first come, first served, so that the frame never waits for a
/// disk and no write can overtake another. Whoever reads what may still be on its way calls Wait first.
class FileQueue {
public:
    /// Is told of every failed operation, on the queue's thread.
    using ErrorHandler = std::function<void(const std::filesystem::path&, const std::exception&)>;

    FileQueue();
    /// Finishes what is queued.
    ~FileQueue();

    /// `written` is told on the queue's thread, once the file is on disk.
    void Write(std::filesystem::path path, std::string content, std::function<void()> written = {});
    /// The same with content that others need too.
    void Write(std::filesystem::path path, std::shared_ptr<const std::string> content,
               std::function<void()> written = {});
    /// Removes the file and what an interrupted write of it may have left.
    void Delete(std::filesystem::path path);
    void Copy(std::filesystem::path from, std::filesystem::path to, bool overwrite);

    /// Does other slow work there, in its turn.
    void Do(std::function<void()> work) { Push({{}, std::move(work)}); }

    /// Returns once everything asked for so far is on disk, or has failed.
    void Wait();

    void OnError(ErrorHandler handler);

private:
    struct Job {
        std::filesystem::path path;
        std::function<void()> work;
    };

    void Push(Job job);
    void Run();

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<Job> jobs; // the first one is in work
    ErrorHandler onError;
    bool closing = false;
    std::thread thread;
};

/// The queue that the whole game shares.
FileQueue& Files();
/// Another one, for reading what comes from outside: however long that takes, no save waits for it.
FileQueue& Arrivals();

} // namespace engine
