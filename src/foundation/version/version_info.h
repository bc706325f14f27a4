#pragma once

#include <string>

namespace foundation {

/// Which build this is, as the build has noted it beside the game's data.
struct VersionInfo {
    static constexpr const char* FileName = "VersionInfo";

    std::string buildNumber;

    /// Empty where nothing was noted.
    static VersionInfo LoadVersionInfo();

    static void Describe(auto& self, auto& fields) { fields("buildNumber", self.buildNumber); }
};

namespace CloudBuildMetadataInfo {

/// What the build service knows of this build, a line each. Empty where there is nothing to read.
std::string GetMetadata();

} // namespace CloudBuildMetadataInfo

} // namespace foundation
