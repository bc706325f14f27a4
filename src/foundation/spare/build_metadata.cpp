#include "foundation/spare/build_metadata.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "foundation/version/version_info.h"

#include <fmt/format.h>

#include <map>

namespace foundation {

std::string CloudBuildMetadataInfo::GetMetadata()
{
    std::map<std::string, std::string> manifest;
    std::string problem;
    const std::filesystem::path path = BuildFile("BuildManifest");
    if (const auto text = engine::ReadFile(path); text && !engine::FromJson(*text, manifest, &problem)) {
        engine::Log::Error("{}: {}", path.string(), problem);
        return {};
    }
    std::string lines;
    for (const auto& [key, value] : manifest) {
        lines += fmt::format("{}{}: {}", lines.empty() ? "" : "\n", key, value);
    }
    return lines;
}

} // namespace foundation
