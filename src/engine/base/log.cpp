#include "engine/base/log.h"

#include "engine/base/guard.h"

#include <cstdio>
#include <map>
#include <mutex>
#include <utility>

namespace engine {

namespace {

/// Everything that lines are told to; never destroyed, since the last lines come from statics.
struct Listeners {
    std::recursive_mutex mutex;
    Event<LogLevel, const std::string&> onLine;
    std::function<void(const std::string&)> report;
    std::map<std::string, int> errors; ///< how often each was written
    bool telling = false;
};

Listeners& All()
{
    static auto* all = new Listeners;
    return *all;
}

// An error in every frame must neither hide the rest of the log nor fill the memory.
constexpr int mostRepeats = 10;
constexpr std::size_t mostErrors = 500;

void Tell(const Listeners& all, const std::string& line)
{
    try {
        all.report(line);
    } catch (...) {
        LogFailure("The report of errors");
    }
}

} // namespace

void Log::Write(LogLevel level, const std::string& line)
{
    Listeners& all = All();
    const std::scoped_lock lock(all.mutex);
    int times = 0;
    if (level == LogLevel::Error && (all.errors.size() < mostErrors || all.errors.contains(line))) {
        times = ++all.errors[line];
    }
    if (times <= mostRepeats) {
        constexpr const char* marks[] = {"", "warning: ", "error: "};
        const char* end = times == mostRepeats ? " (not written again)\n" : "\n";
        std::fputs((marks[static_cast<int>(level)] + line + end).c_str(), stderr);
    }
    if (all.telling) {
        return; // from a listener, which may have failed over this very line
    }
    all.telling = true;
    all.onLine(level, line);
    if (times == 1 && all.report) {
        Tell(all, line);
    }
    all.telling = false;
}

Event<LogLevel, const std::string&>& Log::OnLine()
{
    return All().onLine;
}

void Log::ReportErrors(std::function<void(const std::string&)> report)
{
    Listeners& all = All();
    const std::scoped_lock lock(all.mutex);
    all.report = std::move(report);
    if (all.report) {
        for (const auto& [line, times] : all.errors) {
            Tell(all, line);
        }
    }
}

} // namespace engine
