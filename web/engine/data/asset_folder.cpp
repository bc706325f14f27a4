#include "engine/data/assets.h"

#include <emscripten/emscripten.h>

namespace fs = std::filesystem;

// The page brings what the first minutes need before the game starts, and the rest while it is played.
EM_JS(bool, IsHere, (const char* path, int length),
      { return !Module.assets.awaited.has(UTF8ToString(path, length)); });
// Past the file system, whose way to a file costs more than the small ones themselves.
EM_JS(int, SizeOf, (const char* path, int length),
      { return Module.assets.sizeOf(UTF8ToString(path, length)); });
EM_JS(void, Copy, (const char* path, int length, char* to),
      { HEAPU8.set(Module.assets.contentOf(UTF8ToString(path, length)), to); });
EM_JS(bool, IsSceneHere, (), { return Module.assets.isSceneHere; });
EM_JS(void, Hurry, (const char* path, int length), { Module.assets.hurry(UTF8ToString(path, length)); });

namespace engine {

std::optional<std::string> ReadAsset(std::string_view path)
{
    const int length = static_cast<int>(path.size());
    const int size = SizeOf(path.data(), length);
    if (size < 0) {
        return std::nullopt;
    }
    std::string content(static_cast<std::size_t>(size), '\0');
    Copy(path.data(), length, content.data());
    return content;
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

bool IsFirstSceneHere()
{
    return IsSceneHere();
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
