#include "engine/base/log.h"

#include <cstdio>
#include <mutex>

namespace engine {

void Log::Write(LogLevel level, const std::string& line)
{
    static std::recursive_mutex mutex;
    const std::scoped_lock lock(mutex);
    constexpr const char* marks[] = {"", "warning: ", "error: "};
    std::fputs((marks[static_cast<int>(level)] + line + "\n").c_str(), stderr);
    OnLine().Raise(level, line);
}

Event<LogLevel, const std::string&>& Log::OnLine()
{
    static auto* event = new Event<LogLevel, const std::string&>;
    return *event;
}

} // namespace engine
