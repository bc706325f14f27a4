#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Bytes travel in std::string.

/// 16 bytes.
std::string Md5(std::string_view data);
/// 32 bytes.
std::string Sha256(std::string_view data);
/// Lower-case, two digits a byte.
std::string ToHex(std::string_view data);

std::string EncodeBase64(std::string_view data);
/// Nothing when the text is no Base64.
std::optional<std::string> DecodeBase64(std::string_view text);

std::string RandomBytes(std::size_t count);

/// AES-256 in CBC with padding. The key has 32 bytes, the initial vector 16.
std::string EncryptAes(std::string_view data, std::string_view key, std::string_view initialVector);
/// Nothing when the data is damaged or of another key.
std::optional<std::string> DecryptAes(std::string_view data, std::string_view key,
                                      std::string_view initialVector);
/// The bare cipher beneath them, for whole blocks of 16 bytes.
std::string AesBlocks(std::string_view data, std::string_view key, std::string_view initialVector,
                      bool encrypt);

} // namespace engine
