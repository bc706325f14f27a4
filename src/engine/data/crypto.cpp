#include "engine/data/crypto.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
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

bool Cipher(std::string_view data, std::string_view key, std::string_view initialVector, bool encrypt,
            std::string& result)
{
    if (key.size() != KeySize || initialVector.size() != BlockSize) {
        throw std::invalid_argument("a cipher needs a key of 32 bytes and an initial vector of 16");
    }
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    result.resize(data.size() + BlockSize);
    int length = 0;
    int rest = 0;
    const bool done =
        EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Bytes(key), Bytes(initialVector),
                          encrypt) &&
        EVP_CipherUpdate(context.get(), Bytes(result), &length, Bytes(data), static_cast<int>(data.size())) &&
        EVP_CipherFinal_ex(context.get(), Bytes(result) + length, &rest);
    result.resize(done ? static_cast<std::size_t>(length + rest) : 0);
    return done;
}

} // namespace

std::string Md5(std::string_view data)
{
    std::string digest(16, '\0');
    if (!EVP_Digest(data.data(), data.size(), Bytes(digest), nullptr, EVP_md5(), nullptr)) {
        throw std::runtime_error("this system refuses MD5");
    }
    return digest;
}

std::string Sha256(std::string_view data)
{
    std::string digest(32, '\0');
    if (!EVP_Digest(data.data(), data.size(), Bytes(digest), nullptr, EVP_sha256(), nullptr)) {
        throw std::runtime_error("this system refuses SHA-256");
    }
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
    text.resize(
        static_cast<std::size_t>(EVP_EncodeBlock(Bytes(text), Bytes(data), static_cast<int>(data.size()))));
    return text;
}

std::optional<std::string> DecodeBase64(std::string_view text)
{
    std::string data(text.size() / 4 * 3, '\0');
    if (text.size() % 4 != 0 ||
        EVP_DecodeBlock(Bytes(data), Bytes(text), static_cast<int>(text.size())) < 0) {
        return std::nullopt;
    }
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    data.resize(data.size() - padding);
    return data;
}

std::string RandomBytes(std::size_t count)
{
    std::string bytes(count, '\0');
    if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1) {
        throw std::runtime_error("the system gives no random bytes");
    }
    return bytes;
}

std::string EncryptAes(std::string_view data, std::string_view key, std::string_view initialVector)
{
    std::string result;
    if (!Cipher(data, key, initialVector, true, result)) {
        throw std::runtime_error("the cipher failed");
    }
    return result;
}

std::optional<std::string> DecryptAes(std::string_view data, std::string_view key,
                                      std::string_view initialVector)
{
    std::string result;
    return Cipher(data, key, initialVector, false, result) ? std::optional(std::move(result)) : std::nullopt;
}

} // namespace engine
