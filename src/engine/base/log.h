#pragma once

#include "engine/base/event.h"

#include <fmt/format.h>

#include <string>
#include <string_view>

namespace engine {

enum class LogLevel { Info, Warning, Error };

/// Lines for people, on standard error. Texts name their source in brackets: "[Persistence] …".
class Log {
public:
    template <typename... Args>
    static void Info(fmt::format_string<Args...> text, Args&&... args)
    {
        Write(LogLevel::Info, fmt::format(text, std::forward<Args>(args)...));
    }
    template <typename... Args>
    static void Warning(fmt::format_string<Args...> text, Args&&... args)
    {
        Write(LogLevel::Warning, fmt::format(text, std::forward<Args>(args)...));
    }
    template <typename... Args>
    static void Error(fmt::format_string<Args...> text, Args&&... args)
    {
        Write(LogLevel::Error, fmt::format(text, std::forward<Args>(args)...));
    }

    /// From any thread.
    static void Write(LogLevel level, const std::string& line);

    /// Raised for every line, on the thread that wrote it; not for those that a listener writes meanwhile.
    static Event<LogLevel, const std::string&>& OnLine();
};

} // namespace engine
