#include "engine/data/file_queue.h"

#include "engine/data/file.h"

namespace fs = std::filesystem;

namespace engine {

void FileQueue::Write(fs::path path, std::string content, std::function<void()> written)
{
    Write(std::move(path), std::make_shared<const std::string>(std::move(content)), std::move(written));
}

void FileQueue::Write(fs::path path, std::shared_ptr<const std::string> content,
                      std::function<void()> written)
{
    auto work = [path, content = std::move(content), written = std::move(written)] {
        WriteFile(path, *content);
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

void FileQueue::OnError(ErrorHandler handler)
{
    const std::lock_guard lock(mutex);
    onError = std::move(handler);
}

FileQueue& Files()
{
    static FileQueue queue;
    return queue;
}

FileQueue& Arrivals()
{
    static FileQueue queue;
    return queue;
}

} // namespace engine
