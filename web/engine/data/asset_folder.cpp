#include "engine/data/assets.h"
#include "engine/data/file.h"

#include <emscripten/emscripten.h>

namespace fs = std::filesystem;

// The page brings what the first minutes need before the game starts, and the rest while it is played.
EM_JS(bool, IsHere, (const char* path, int length),
      { return !Module.assets.awaited.has(UTF8ToString(path, length)); });
EM_JS(void, Hurry, (const char* path, int length), { Module.assets.hurry(UTF8ToString(path, length)); });

namespace engine {

std::optional<std::string> ReadAsset(std::string_view path)
{
    return ReadFile(AssetPath(path));
}

bool IsAssetHere(std::string_view path)
{
    return IsHere(path.data(), static_cast<int>(path.size()));
}

bool IsWantedAssetHere(std::string_view path)
{
    if (IsAssetHere(path)) {
        return true;
    }
    Hurry(path.data(), static_cast<int>(path.size()));
    return false;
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
