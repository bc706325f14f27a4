/*
 * Finds the JSON files that the build has put into GameData and reads the build number from one of
 * them.
 */
#include "foundation/version/version_info.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"

#include <system_error>

namespace foundation {

std::filesystem::path BuildFile(const std::string& name)
{
    std::error_code isPage;
    // The error code keeps a failure from throwing. Where this link can't be read, the folder is
    // looked for under the assets instead of beside the program.
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", isPage);
    return (isPage ? engine::AssetPath("") : program.parent_path()) / "GameData" / (name + ".json");
}

VersionInfo VersionInfo::LoadVersionInfo()
{
    VersionInfo value;
    std::string problem;
    const std::filesystem::path path = BuildFile(FileName);
    // A file that can't be read is passed over silently; only one that doesn't parse is logged.
    if (const auto text = engine::ReadFile(path); text && !engine::FromJson(*text, value, &problem)) {
        engine::Log::Error("{}: {}", path.string(), problem);
    }
    return value;
}

} // namespace foundation
