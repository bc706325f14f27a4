#include "engine/data/assets.h"
#include "engine/data/file.h"

#include <system_error>

namespace fs = std::filesystem;

namespace engine {

namespace {

/// assets/ stands beside the binary when installed, and above the build folder in a source tree.
fs::path FindAssets()
{
    std::error_code ignored;
    const fs::path binary = fs::read_symlink("/proc/self/exe", ignored);
    for (fs::path folder = binary.parent_path(); !folder.empty(); folder = folder.parent_path()) {
        if (fs::is_directory(folder / "assets", ignored)) {
            return folder / "assets";
        }
        if (folder == folder.root_path()) {
            break;
        }
    }
    return "assets";
}

const fs::path& Assets()
{
    static const fs::path folder = FindAssets();
    return folder;
}

} // namespace

fs::path AssetPath(std::string_view path)
{
    return Assets() / path;
}

bool IsAssetHere(std::string_view)
{
    return true;
}

bool IsWantedAssetHere(std::string_view)
{
    return true;
}

bool IsFirstSceneHere()
{
    return true;
}

std::optional<std::string> ReadAsset(std::string_view path)
{
    return ReadFile(AssetPath(path));
}

bool AssetsAreSources()
{
    return fs::exists(Assets().parent_path() / "CMakeLists.txt");
}

} // namespace engine
