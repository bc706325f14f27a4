#include "engine/base/log.h"

#include <cstdio>
#include <map>
#include <mutex>

namespace engine {

namespace {

/// Everything that lines are told to; never destroyed, since the last lines come from statics.
struct Listeners {
    std::recursive_mutex mutex;
    Event<LogLevel, const std::string&> onLine;
    std::map<std::string, int> errors; ///< how often each was written
    bool telling = false;
};

Listeners& All()
{
    static auto* all = new Listeners;
    return *all;
}

// An error in every frame must neither hide the rest of the log nor fill the memory.
constexpr int MostRepeats = 10;
constexpr std::size_t MostErrors = 500;

} // namespace

void Log::Write(LogLevel level, const std::string& line)
{
    Listeners& all = All();
    const std::scoped_lock lock(all.mutex);
    int times = 0;
    if (level == LogLevel::Error && (all.errors.size() < MostErrors || all.errors.contains(line))) {
        times = ++all.errors[line];
    }
    if (times <= MostRepeats) {
        constexpr const char* marks[] = {"", "warning: ", "error: "};
        const char* end = times == MostRepeats ? " (not written again)\n" : "\n";
        std::fputs((marks[static_cast<int>(level)] + line + end).c_str(), stderr);
    }
    if (all.telling) {
        return; // from a listener, which may have failed over this very line
    }
    all.telling = true;
    all.onLine(level, line);
    all.telling = false;
}

Event<LogLevel, const std::string&>& Log::OnLine()
{
    return All().onLine;
}

} // namespace engine
