#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace foundation {

enum class CryptographerType { None = -1, AES = 0 };

class ICryptographer {
public:
    virtual ~ICryptographer() = default;
    virtual std::string Encrypt(std::string_view text) const = 0;
    /// Throws a FormatError when the text is damaged or of another key.
    virtual std::string Decrypt(std::string_view text) const = 0;
};

/// AES-256 with a fresh initial vector in front of each text, in Base64.
class AESCryptographer final : public ICryptographer {
public:
    /// The key has 32 bytes.
    explicit AESCryptographer(std::string itsKey) : key(std::move(itsKey)) {}
    std::string Encrypt(std::string_view text) const override;
    std::string Decrypt(std::string_view text) const override;

private:
    std::string key;
};

struct CryptographerSettings {
    CryptographerType Type = CryptographerType::AES;
    std::string Key; ///< made for each build

    static void Describe(auto& self, auto& fields)
    {
        fields("Type", self.Type);
        fields("Key", self.Key);
    }
};

namespace CryptographerFactory {
/// Nothing for the type None.
std::unique_ptr<ICryptographer> Create(const CryptographerSettings& settings);
} // namespace CryptographerFactory

/// Where the settings texts lie that ship with the game, and how they are enciphered.
struct FrameworkSettings {
    bool minifyJsons = true;
    bool encryptSettings = true;
    std::string remoteSettingsPath = "Settings/Remote/";
    CryptographerSettings cryptographerSettings;

    static std::optional<FrameworkSettings> TryLoad();
    bool IsPathFromRemoteSettings(std::string_view path) const
    {
        return path.find(remoteSettingsPath) != std::string_view::npos;
    }

    static void Describe(auto& self, auto& fields)
    {
        fields("minifyJsons", self.minifyJsons);
        fields("encryptSettings", self.encryptSettings);
        fields("remoteSettingsPath", self.remoteSettingsPath);
        fields("cryptographerSettings", self.cryptographerSettings);
    }
};

/// Reads settings texts. In a source tree they are always plain.
namespace SettingsTexts {

/// Nothing without settings. Throws when there is no such text or it can't be deciphered.
std::optional<std::string>
Load(std::string_view name, const std::optional<FrameworkSettings>& settings = FrameworkSettings::TryLoad());
std::map<std::string, std::string>
LoadAll(const std::optional<FrameworkSettings>& settings = FrameworkSettings::TryLoad());

} // namespace SettingsTexts

} // namespace foundation
