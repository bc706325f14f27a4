#pragma once

#include <filesystem>
#include <string_view>

namespace engine {

/// When the game crashes, leaves a file in `crashes/` of the data folder for whoever helps the player: what
/// happened, what was known of this run, the last lines of the log, and where in the code it was. Nothing
/// leaves the machine.
class CrashReporter {
public:
    /// Watches until the program ends.
    static void Start();

    /// Something that each report tells from now on. On the main thread.
    static void SetMetadata(std::string_view key, std::string_view value);

    // For what notices a crash.

    /// Does only what a signal's handler may. `writeStack` gets the open file.
    static void Write(const char* what, void (*writeStack)(int file));
    /// What `Write` leaves.
    static const char* File();
    /// The file is whole: gives the functions on its stack their names, and clears away what is old.
    static void Finish(const std::filesystem::path& report);
};

} // namespace engine
