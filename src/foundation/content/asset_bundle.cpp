#include "foundation/content/asset_bundle.h"

#include "engine/base/log.h"
#include "engine/data/crypto.h"
#include "engine/data/file.h"
#include "engine/data/gzip.h"
#include "engine/data/json.h"

#include <algorithm>
#include <exception>

namespace foundation {

namespace fs = std::filesystem;

namespace {

struct PackedAssets {
    std::map<std::string, std::string> assets;
    static void Describe(auto& self, auto& fields) { fields("assets", self.assets); }
};

bool IsNameLetter(char letter)
{
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
           (letter >= '0' && letter <= '9') || letter == '_' || letter == '-' || letter == '.';
}

} // namespace

const std::string* AssetBundle::Find(const std::string& path) const
{
    const auto found = assets.find(path);
    return found == assets.end() ? nullptr : &found->second;
}

std::string AssetBundle::Pack() const
{
    PackedAssets packed;
    for (const auto& [path, content] : assets) {
        packed.assets[path] = engine::EncodeBase64(content);
    }
    return engine::Gzip(engine::ToJson(packed));
}

std::optional<AssetBundle> AssetBundle::Unpack(std::string_view bytes)
{
    try {
        PackedAssets packed;
        if (!engine::FromJson(engine::Gunzip(bytes), packed)) {
            return std::nullopt;
        }
        AssetBundle bundle;
        for (const auto& [path, text] : packed.assets) {
            auto content = engine::DecodeBase64(text);
            if (!content) {
                return std::nullopt;
            }
            bundle.assets[path] = *std::move(content);
        }
        return bundle;
    } catch (const std::exception&) {
        return std::nullopt;
    }
}

std::vector<std::string> AssetBundleManifest::AllDependencies(const std::string& name) const
{
    std::vector<std::string> all{name};
    for (std::size_t i = 0; i < all.size(); ++i) {
        const auto entry = bundles.find(all[i]);
        if (entry == bundles.end()) {
            continue;
        }
        for (const std::string& dependency : entry->second.dependencies) {
            if (std::ranges::find(all, dependency) == all.end()) {
                all.push_back(dependency);
            }
        }
    }
    all.erase(all.begin());
    return all;
}

fs::path AssetBundleCache::Path(const std::string& name, const std::string& version) const
{
    // A folder for each bundle, named so that it can't meet the folder of "name/other".
    std::string flat = name;
    std::ranges::replace(flat, '/', '+');
    return folder / flat / version;
}

std::optional<std::string> AssetBundleCache::Read(const std::string& name, const std::string& version) const
{
    const fs::path path = Path(name, version);
    try {
        return engine::ReadFile(path);
    } catch (const std::system_error& error) {
        engine::Log::Warning("The kept bundle {} can't be read: {}", name, error.what());
        return std::nullopt;
    }
}

void AssetBundleCache::Write(const std::string& name, const std::string& version,
                             std::string_view bytes) const
{
    const fs::path path = Path(name, version);
    try {
        engine::WriteFile(path, bytes);
        for (const auto& other : fs::directory_iterator(path.parent_path())) {
            if (other.path() != path) {
                fs::remove(other.path());
            }
        }
    } catch (const std::system_error& error) {
        engine::Log::Warning("The bundle {} isn't kept on this device: {}", name, error.what());
    }
}

bool IsValidBundleName(std::string_view name)
{
    for (;;) {
        const auto end = name.find('/');
        const std::string_view part = name.substr(0, end);
        if (part.find_first_not_of('.') == std::string_view::npos ||
            !std::ranges::all_of(part, IsNameLetter)) {
            return false;
        }
        if (end == std::string_view::npos) {
            return true;
        }
        name.remove_prefix(end + 1);
    }
}

} // namespace foundation
