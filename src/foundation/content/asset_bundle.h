#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {

/// A package of files that is downloaded while the game runs: {"assets": {path: content in Base64}}, packed.
struct AssetBundle {
    std::map<std::string, std::string> assets;

    const std::string* Find(const std::string& path) const;
    std::string Pack() const;
    /// Nothing when the bytes are no bundle.
    static std::optional<AssetBundle> Unpack(std::string_view bytes);
};

/// What the server offers: for each bundle the hash of its content and what it needs besides.
struct AssetBundleManifest {
    static constexpr const char* AssetName = "assetbundlemanifest";

    struct Entry {
        std::string hash; ///< of 128 bits, in hexadecimal digits
        std::vector<std::string> dependencies;

        static void Describe(auto& self, auto& fields)
        {
            fields("hash", self.hash);
            fields("dependencies", self.dependencies);
        }
    };
    std::map<std::string, Entry> bundles;

    /// The bundle's dependencies, theirs and so on, each once and without the bundle itself.
    std::vector<std::string> AllDependencies(const std::string& name) const;

    static void Describe(auto& self, auto& fields) { fields("bundles", self.bundles); }
};

/// Keeps one version of each bundle on this device.
class AssetBundleCache {
public:
    explicit AssetBundleCache(std::filesystem::path itsFolder) : folder(std::move(itsFolder)) {}

    std::optional<std::string> Read(const std::string& name, const std::string& version) const;
    /// Drops every other version.
    void Write(const std::string& name, const std::string& version, std::string_view bytes) const;

private:
    std::filesystem::path Path(const std::string& name, const std::string& version) const;

    std::filesystem::path folder;
};

/// Names come partly from a server and become paths: letters, digits, '_', '-' and '.', in parts between '/',
/// none of which is empty or only dots.
bool IsValidBundleName(std::string_view name);

} // namespace foundation
