#include "engine/data/file.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <system_error>

namespace fs = std::filesystem;

namespace engine {

namespace {

[[noreturn]] void Throw(int error, const fs::path& path)
{
    throw std::system_error(error, std::generic_category(), path.string());
}

class Descriptor {
public:
    Descriptor(const fs::path& path, int flags) : number(open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    ~Descriptor()
    {
        if (number >= 0) {
            close(number);
        }
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    explicit operator bool() const { return number >= 0; }

    const int number;
};

void WriteAll(int file, std::string_view content, const fs::path& path)
{
    while (!content.empty()) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) {
            Throw(errno, path);
        }
        content.remove_prefix(static_cast<size_t>(std::max<ssize_t>(written, 0)));
    }
    // Only now does a full disk or a broken one have to say so.
    if (fsync(file) != 0) {
        Throw(errno, path);
    }
}

fs::path& CurrentDataFolder()
{
    static fs::path folder;
    return folder;
}

} // namespace

std::optional<std::string> ReadFile(const fs::path& path)
{
    const Descriptor file(path, O_RDONLY);
    if (!file) {
        if (errno == ENOENT || errno == ENOTDIR) {
            return std::nullopt;
        }
        Throw(errno, path);
    }
    struct stat about = {};
    fstat(file.number, &about);
    std::string content(static_cast<size_t>(std::max<off_t>(about.st_size, 0)), '\0');
    size_t filled = 0;
    while (filled < content.size()) {
        const ssize_t got = read(file.number, content.data() + filled, content.size() - filled);
        if (got < 0 && errno != EINTR) {
            Throw(errno, path);
        }
        if (got == 0) {
            break;
        }
        filled += static_cast<size_t>(std::max<ssize_t>(got, 0));
    }
    content.resize(filled);
    return content;
}

void WriteFile(const fs::path& path, std::string_view content, Readers readers)
{
    const fs::path temporary = TemporaryPath(path);
    if (path.has_parent_path()) {
        fs::create_directories(path.parent_path());
    }
    {
        const Descriptor file(temporary, O_WRONLY | O_CREAT | O_TRUNC);
        // While it is empty, since an interrupted write may have left it to everybody.
        if (!file || (readers == Readers::OwnerAlone && fchmod(file.number, 0600) != 0)) {
            Throw(errno, temporary);
        }
        try {
            WriteAll(file.number, content, temporary);
        } catch (...) {
            unlink(temporary.c_str()); // half a file must not pass for an interrupted write
            throw;
        }
    }
    if (rename(temporary.c_str(), path.c_str()) != 0) {
        Throw(errno, path);
    }
    if (const Descriptor folder(path.parent_path(), O_RDONLY | O_DIRECTORY); folder) {
        fsync(folder.number); // makes the new name last
    }
}

bool IsDiskFull(const std::error_code& error)
{
    return error == std::errc::no_space_on_device ||
           error == std::error_code(EDQUOT, std::generic_category());
}

fs::path TemporaryPath(const fs::path& path)
{
    return path.string() + ".tmp";
}

fs::path PathBeside(const fs::path& path, std::string_view ending)
{
    const std::string wanted = fmt::format("{}.{}", path.string(), ending);
    std::string free = wanted;
    std::error_code error;
    for (int i = 2; fs::exists(free, error); ++i) {
        free = wanted + std::to_string(i);
    }
    return free;
}

fs::path DefaultDataFolder(std::string_view application)
{
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') {
        return fs::path(data) / application;
    }
    const char* home = std::getenv("HOME");
    return fs::path(home && *home ? home : ".") / ".local/share" / application;
}

const fs::path& DataFolder()
{
    return CurrentDataFolder();
}

void SetDataFolder(fs::path folder)
{
    CurrentDataFolder() = std::move(folder);
}

} // namespace engine
