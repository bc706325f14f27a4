#include "engine/data/assets.h"
#include "engine/data/file.h"

#include <emscripten/emscripten.h>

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

bool AssetsAreSources()
{
    return false;
}

} // namespace engine
