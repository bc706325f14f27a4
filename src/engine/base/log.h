#pragma once

#include "engine/event/event.h"

#include <fmt/format.h>

#include <functional>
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

    /// Raised for every line, on the thread that wrote it.
    static Event<LogLevel, const std::string&>& OnLine();

    /// Tells every distinct error line once a run, those before this call included, on the thread that wrote
    /// it. For who passes them on to the makers of the game.
    static void ReportErrors(std::function<void(const std::string&)> report);
};

} // namespace engine
