#include "engine/data/crypto.h"

#include <mbedtls/aes.h>
#include <mbedtls/base64.h>
#include <mbedtls/md5.h>
#include <mbedtls/sha256.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <stdexcept>

namespace engine {

namespace {

constexpr std::size_t KeySize = 32;
constexpr std::size_t BlockSize = 16;

unsigned char* Bytes(std::string& data)
{
    return reinterpret_cast<unsigned char*>(data.data());
}
const unsigned char* Bytes(std::string_view data)
{
    return reinterpret_cast<const unsigned char*>(data.data());
}

/// Whole blocks only.
std::string Cipher(std::string_view data, std::string_view key, std::string_view initialVector, bool encrypt)
{
    if (key.size() != KeySize || initialVector.size() != BlockSize) {
        throw std::invalid_argument("a cipher needs a key of 32 bytes and an initial vector of 16");
    }
    mbedtls_aes_context context;
    mbedtls_aes_init(&context);
    (encrypt ? mbedtls_aes_setkey_enc : mbedtls_aes_setkey_dec)(&context, Bytes(key), KeySize * 8);
    std::string vector(initialVector);
    std::string result(data.size(), '\0');
    mbedtls_aes_crypt_cbc(&context, encrypt ? MBEDTLS_AES_ENCRYPT : MBEDTLS_AES_DECRYPT, data.size(),
                          Bytes(vector), Bytes(data), Bytes(result));
    mbedtls_aes_free(&context);
    return result;
}

} // namespace

std::string Md5(std::string_view data)
{
    std::string digest(16, '\0');
    mbedtls_md5_ret(Bytes(data), data.size(), Bytes(digest));
    return digest;
}

std::string Sha256(std::string_view data)
{
    std::string digest(32, '\0');
    mbedtls_sha256_ret(Bytes(data), data.size(), Bytes(digest), 0);
    return digest;
}

std::string ToHex(std::string_view data)
{
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (const char byte : data) {
        text += digits[static_cast<unsigned char>(byte) >> 4];
        text += digits[static_cast<unsigned char>(byte) & 15];
    }
    return text;
}

std::string EncodeBase64(std::string_view data)
{
    std::string text((data.size() + 2) / 3 * 4 + 1, '\0');
    std::size_t length = 0;
    mbedtls_base64_encode(Bytes(text), text.size(), &length, Bytes(data), data.size());
    text.resize(length);
    return text;
}

std::optional<std::string> DecodeBase64(std::string_view text)
{
    std::string data(text.size() / 4 * 3 + 1, '\0');
    std::size_t length = 0;
    if (text.size() % 4 != 0 ||
        mbedtls_base64_decode(Bytes(data), data.size(), &length, Bytes(text), text.size()) != 0) {
        return std::nullopt;
    }
    data.resize(length);
    return data;
}

std::string RandomBytes(std::size_t count)
{
    std::string bytes(count, '\0');
    constexpr std::size_t mostAtOnce = 256;
    for (std::size_t filled = 0; filled < count; filled += mostAtOnce) {
        if (getentropy(bytes.data() + filled, std::min(mostAtOnce, count - filled)) != 0) {
            throw std::runtime_error("the system gives no random bytes");
        }
    }
    return bytes;
}

std::string EncryptAes(std::string_view data, std::string_view key, std::string_view initialVector)
{
    const std::size_t padding = BlockSize - data.size() % BlockSize;
    return Cipher(std::string(data) + std::string(padding, static_cast<char>(padding)), key, initialVector,
                  true);
}

std::optional<std::string> DecryptAes(std::string_view data, std::string_view key,
                                      std::string_view initialVector)
{
    if (data.empty() || data.size() % BlockSize != 0) {
        return std::nullopt;
    }
    std::string result = Cipher(data, key, initialVector, false);
    const auto count = static_cast<std::size_t>(result.back());
    if (count < 1 || count > BlockSize || !result.ends_with(std::string(count, result.back()))) {
        return std::nullopt;
    }
    result.resize(result.size() - count);
    return result;
}

} // namespace engine
