#include "engine/data/assets.h"

#include <algorithm>
#include <system_error>

namespace fs = std::filesystem;

namespace engine {

std::vector<std::string> ListAssets(std::string_view folder)
{
    std::vector<std::string> paths;
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(AssetPath(folder), missing)) {
        if (entry.is_regular_file()) {
            paths.push_back((fs::path(folder) / entry.path().filename()).string());
        }
    }
    std::ranges::sort(paths);
    return paths;
}

} // namespace engine
