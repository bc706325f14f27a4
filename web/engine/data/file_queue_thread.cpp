#include "engine/base/log.h"
#include "engine/data/file_queue.h"

namespace fs = std::filesystem;

/// A page has one thread and its files lie in memory, from where the page copies them to the browser's store
/// at once. So everything is done when it is asked for.
namespace engine {

FileQueue::FileQueue()
    : onError([](const fs::path&, const std::exception& error) { Log::Error("[Files] {}", error.what()); })
{
}

FileQueue::~FileQueue() = default;

void FileQueue::Wait() {}

void FileQueue::Push(Job job)
{
    try {
        job.work();
    } catch (const std::exception& error) {
        onError(job.path, error);
    }
}

} // namespace engine
