#include "foundation/spare/build_metadata.h"

#include "engine/data/file.h"
#include "engine/data/json.h"
#include "foundation/version/version_info.h"

#include <fmt/format.h>

#include <map>

namespace foundation {

std::string CloudBuildMetadataInfo::GetMetadata()
{
    std::map<std::string, std::string> manifest;
    engine::FromJson(engine::ReadFile(BuildFile("BuildManifest")).value_or("{}"), manifest);
    std::string lines;
    for (const auto& [key, value] : manifest) {
        lines += fmt::format("{}{}: {}", lines.empty() ? "" : "\n", key, value);
    }
    return lines;
}

} // namespace foundation
