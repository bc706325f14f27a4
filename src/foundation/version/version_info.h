#pragma once

#include <filesystem>
#include <string>

namespace foundation {

/// What the build has noted of itself under that name.
std::filesystem::path BuildFile(const std::string& name);

/// Which build this is, as the build has noted it beside the game's data.
struct VersionInfo {
    static constexpr const char* FileName = "VersionInfo";

    std::string buildNumber;

    /// Empty where nothing was noted.
    static VersionInfo LoadVersionInfo();

    static void Describe(auto& self, auto& fields) { fields("buildNumber", self.buildNumber); }
};

} // namespace foundation
