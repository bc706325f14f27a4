/*
 * Finds settings texts among the assets, deciphers them where needed and hands them out by name.
 * Control runs from SettingsTexts through Check and Read to a cryptographer that
 * CryptographerFactory makes anew for the one text, so nothing is cached between calls. Absent
 * framework settings give an empty result and a log line, while a missing or undecipherable text
 * throws.
 */
#include "foundation/spare/settings_cipher.h"

#include "engine/base/log.h"
#include "engine/data/crypto.h"
#include "engine/data/file.h"
#include "engine/data/json.h"
#include "foundation/format/number_format.h"

#include <filesystem>
#include <stdexcept>

namespace foundation {

namespace {

constexpr std::size_t VectorSize = 16;

std::string Read(const std::string& path, const FrameworkSettings& settings)
{
    const auto text = engine::ReadAsset(path);
    if (!text) {
        throw std::out_of_range("there is no text " + path);
    }
    // Plain texts leave here before a cryptographer is made, so its type and key don't matter for
    // them.
    if (!settings.encryptSettings || engine::AssetsAreSources()) {
        return *text;
    }
    const auto cryptographer = CryptographerFactory::Create(settings.cryptographerSettings);
    if (!cryptographer) {
        throw std::logic_error("settings are enciphered, but no cipher is chosen");
    }
    return cryptographer->Decrypt(*text);
}

// Load and LoadAll may dereference the settings only after a true result.
bool Check(const std::optional<FrameworkSettings>& settings)
{
    if (!settings) {
        engine::Log::Error("Cannot load encrypted Remote Settings without QuorvaneFrameworkSettings.");
    }
    return settings.has_value();
}

} // namespace

std::string AESCryptographer::Encrypt(std::string_view text) const
{
    // A new vector per call makes equal texts come out different, so two results can't be compared
    // to see whether a text has changed.
    const std::string initialVector = engine::RandomBytes(VectorSize);
    return engine::EncodeBase64(initialVector + engine::EncryptAes(text, key, initialVector));
}

std::string AESCryptographer::Decrypt(std::string_view text) const
{
    const auto bytes = engine::DecodeBase64(text);
    // The vector and at least one block make 32 bytes the least size. 40 bytes are refused too,
    // since 40 % 16 is 8.
    if (!bytes || bytes->size() < 2 * VectorSize || bytes->size() % VectorSize != 0) {
        throw FormatError("the text is not enciphered");
    }
    const std::string_view all = *bytes;
    auto plain = engine::DecryptAes(all.substr(VectorSize), key, all.substr(0, VectorSize));
    if (!plain) {
        throw FormatError("the text is damaged or of another key");
    }
    return *std::move(plain);
}

std::unique_ptr<ICryptographer> CryptographerFactory::Create(const CryptographerSettings& settings)
{
    return settings.Type == CryptographerType::AES ? std::make_unique<AESCryptographer>(settings.Key)
                                                   : nullptr;
}

std::optional<FrameworkSettings> FrameworkSettings::TryLoad()
{
    FrameworkSettings settings;
    const auto text = engine::ReadAsset("Settings/QuorvaneFrameworkSettings.json");
    return text && engine::FromJson(*text, settings) ? std::optional(settings) : std::nullopt;
}

std::optional<std::string> SettingsTexts::Load(std::string_view name,
                                               const std::optional<FrameworkSettings>& settings)
{
    if (!Check(settings)) {
        return std::nullopt;
    }
    // The name is joined on as it stands, so the path in the settings has to end in a slash.
    return Read(settings->remoteSettingsPath + std::string(name) + ".json", *settings);
}

std::map<std::string, std::string> SettingsTexts::LoadAll(const std::optional<FrameworkSettings>& settings)
{
    std::map<std::string, std::string> texts;
    if (Check(settings)) {
        for (const std::string& path : engine::ListAssets(settings->remoteSettingsPath)) {
            // The key is the file name without folder and extension: "Settings/Remote/shop.json"
            // becomes "shop". Of two paths with the same stem the later one stays.
            texts[std::filesystem::path(path).stem()] = Read(path, *settings);
        }
    }
    return texts;
}

} // namespace foundation
