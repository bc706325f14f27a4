#include "engine/data/assets.h"

#include "engine/data/file.h"

#include <emscripten/emscripten.h>

#include <algorithm>

namespace fs = std::filesystem;

// The page brings what the first minutes need before the game starts, and the rest while it is played.
EM_JS(bool, IsOnItsWay, (const char* path), { return Module.assets.isOnItsWay(UTF8ToString(path)); });
EM_JS(void, Need, (const char* path), { Module.assets.need(UTF8ToString(path)); });

namespace engine {

std::optional<std::string> ReadAsset(std::string_view path)
{
    Need(std::string(path).c_str());
    return ReadFile(AssetPath(path));
}

bool IsAssetHere(std::string_view path)
{
    return !IsOnItsWay(std::string(path).c_str());
}

fs::path AssetPath(std::string_view path)
{
    return fs::path("/assets") / path;
}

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

bool AssetsAreSources()
{
    return false;
}

} // namespace engine
