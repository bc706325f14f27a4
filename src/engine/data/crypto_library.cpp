#include "engine/data/crypto.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

namespace engine {

namespace {

unsigned char* Bytes(std::string& data)
{
    return reinterpret_cast<unsigned char*>(data.data());
}
const unsigned char* Bytes(std::string_view data)
{
    return reinterpret_cast<const unsigned char*>(data.data());
}

void Require(bool worked, const char* otherwise)
{
    if (!worked) {
        throw std::runtime_error(otherwise);
    }
}

} // namespace

std::string Md5(std::string_view data)
{
    std::string digest(16, '\0');
    Require(EVP_Digest(data.data(), data.size(), Bytes(digest), nullptr, EVP_md5(), nullptr),
            "this system refuses MD5");
    return digest;
}

std::string Sha256(std::string_view data)
{
    std::string digest(32, '\0');
    Require(EVP_Digest(data.data(), data.size(), Bytes(digest), nullptr, EVP_sha256(), nullptr),
            "this system refuses SHA-256");
    return digest;
}

std::string RandomBytes(std::size_t count)
{
    std::string bytes(count, '\0');
    Require(RAND_bytes(Bytes(bytes), static_cast<int>(count)) == 1, "the system gives no random bytes");
    return bytes;
}

std::string AesBlocks(std::string_view data, std::string_view key, std::string_view initialVector,
                      bool encrypt)
{
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    std::string result(data.size(), '\0');
    int length = 0;
    Require(EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Bytes(key), Bytes(initialVector),
                              encrypt) &&
                EVP_CIPHER_CTX_set_padding(context.get(), 0) &&
                EVP_CipherUpdate(context.get(), Bytes(result), &length, Bytes(data),
                                 static_cast<int>(data.size())),
            "the cipher failed");
    return result;
}

} // namespace engine
