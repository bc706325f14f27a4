#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

/// A folder of this process alone: several tests, and several people's tests, run at once.
struct TemporaryFolder {
    TemporaryFolder() { std::filesystem::create_directories(path); }
    ~TemporaryFolder() { std::filesystem::remove_all(path); }

    std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("cobaltline-test-" + std::to_string(::getpid()));
};
