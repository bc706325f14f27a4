/*
 * Keeps what a crash report needs ready in fixed buffers, so that writing it takes only plain
 * system calls. Start settles the paths and begins to collect log lines, and SetMetadata renews
 * the facts at the top of the report. Write then puts it all into a temporary file and renames it.
 * Finish works on a written report with ordinary strings and files: it puts names into the stack
 * and clears out old reports.
 */
#include "engine/app/crash_reporter.h"

#include "engine/app/crash_watch.h"
#include "engine/base/log.h"
#include "engine/base/stack_trace.h"
#include "engine/data/file.h"

#include <fcntl.h>
#include <fmt/chrono.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cstring>
#include <ctime>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace engine {

namespace {

constexpr std::size_t KeptReports = 5;
constexpr std::size_t KeptLines = 15;
// Write puts this before the stack and Finish searches for it, so both have to share the same
// text.
constexpr std::string_view StackTitle = "\nThe stack:\n";

void Put(int file, std::string_view text)
{
    [[maybe_unused]] const auto written = write(file, text.data(), text.size());
}

/// Text that can be read when memory is no longer to be trusted.
template <std::size_t Size>
class FixedText {
public:
    // Cuts what is too long and always ends with a zero, so that Get suits system calls: a log
    // line keeps at most 511 bytes.
    void Set(std::string_view text)
    {
        length = std::min(text.size(), Size - 1);
        std::memcpy(letters.data(), text.data(), length);
        letters[length] = '\0';
    }
    const char* Get() const { return letters.data(); }
    std::string_view Text() const { return {letters.data(), length}; }

private:
    std::array<char, Size> letters{};
    std::size_t length = 0;
};

FixedText<4096> folder;
FixedText<4096> unfinished;
FixedText<4096> report;
FixedText<2048> metadata;
std::array<FixedText<512>, KeptLines> lastLines;
// Counts on without a limit; the remainder picks the slot, so the 16th line takes the place of the
// first.
std::atomic<std::size_t> lineCount = 0;

} // namespace

void CrashReporter::Start()
{
    const std::filesystem::path place = std::filesystem::absolute(DataFolder() / "crashes");
    // The name is made now, as formatting a date needs memory. It tells when the run started, and
    // a run has one report at most.
    const std::filesystem::path file =
        place / fmt::format("{:%Y-%m-%d %H.%M.%S}.txt", fmt::localtime(std::time(nullptr)));
    folder.Set(place.string());
    report.Set(file.string());
    unfinished.Set(TemporaryPath(file).string());
    Log::OnLine().Always([](LogLevel, const std::string& line) { // one at a time
        lastLines[lineCount % KeptLines].Set(line);
        ++lineCount;
    });
    // Comes last, when the paths are set and the log is being collected.
    WatchForCrashes();
}

void CrashReporter::SetMetadata(std::string_view key, std::string_view value)
{
    // Holds every value so that the whole text can be built anew when one changes.
    static std::map<std::string, std::string, std::less<>> all;
    all.insert_or_assign(std::string(key), std::string(value));
    std::string lines;
    for (const auto& [name, text] : all) {
        lines += fmt::format("{}: {}\n", name, text);
    }
    metadata.Set(lines);
}

void CrashReporter::Write(const char* what, void (*writeStack)(int file))
{
    // The result doesn't matter: the folder mostly exists, and if it can't be made, opening the
    // file fails.
    mkdir(folder.Get(), 0755);
    const int file = open(unfinished.Get(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) {
        return;
    }
    Put(file, what);
    Put(file, "\n\n");
    Put(file, metadata.Text());
    Put(file, "\nThe last lines of the log:\n");
    const std::size_t count = lineCount;
    // After 20 lines this goes from 5 to 19, oldest first; after 3 lines, from 0 to 2.
    for (std::size_t i = count - std::min(count, KeptLines); i < count; ++i) {
        Put(file, lastLines[i % KeptLines].Text());
        Put(file, "\n");
    }
    Put(file, StackTitle);
    writeStack(file);
    close(file);
    // The final name appears only now, so a report that was broken off never bears it.
    rename(unfinished.Get(), report.Get());
}

const char* CrashReporter::File()
{
    return report.Get();
}

void CrashReporter::Finish(const std::filesystem::path& written)
{
    const std::string text = ReadFile(written).value_or("");
    // Searched from the end, because a log line further up could hold the same text. A file that
    // can't be read counts as empty and isn't rewritten.
    if (const std::size_t title = text.rfind(StackTitle); title != text.npos) {
        const std::size_t stack = title + StackTitle.size();
        WriteFile(written, text.substr(0, stack) + NameFunctions(text.substr(stack)));
    }
    std::vector<std::filesystem::path> reports;
    for (const auto& each : std::filesystem::directory_iterator(written.parent_path())) {
        reports.push_back(each.path());
    }
    std::ranges::sort(reports, std::greater{}); // their names are dates
    // With 7 files, those at 5 and 6, the oldest two, are removed.
    for (std::size_t i = KeptReports; i < reports.size(); ++i) {
        std::filesystem::remove(reports[i]);
    }
}

} // namespace engine
