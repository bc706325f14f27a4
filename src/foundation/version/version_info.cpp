#include "foundation/version/version_info.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"

#include <fmt/format.h>

#include <filesystem>
#include <map>

namespace foundation {

namespace {

/// The build leaves these files beside the program.
template <class T>
T Load(const std::string& name)
{
    T value;
    std::string problem;
    std::error_code unknown;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", unknown);
    const std::filesystem::path path = program.parent_path() / "GameData" / (name + ".json");
    if (const auto text = engine::ReadFile(path); text && !engine::FromJson(*text, value, &problem)) {
        engine::Log::Error("{}: {}", path.string(), problem);
    }
    return value;
}

} // namespace

VersionInfo VersionInfo::LoadVersionInfo()
{
    return Load<VersionInfo>(FileName);
}

std::string CloudBuildMetadataInfo::GetMetadata()
{
    std::string lines;
    for (const auto& [key, value] : Load<std::map<std::string, std::string>>("BuildManifest")) {
        lines += fmt::format("{}{}: {}", lines.empty() ? "" : "\n", key, value);
    }
    return lines;
}

} // namespace foundation
