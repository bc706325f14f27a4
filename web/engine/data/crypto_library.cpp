#include "engine/data/crypto.h"

#include <mbedtls/aes.h>
#include <mbedtls/md5.h>
#include <mbedtls/sha256.h>
#include <unistd.h>

#include <algorithm>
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

std::string AesBlocks(std::string_view data, std::string_view key, std::string_view initialVector,
                      bool encrypt)
{
    mbedtls_aes_context context;
    mbedtls_aes_init(&context);
    (encrypt ? mbedtls_aes_setkey_enc : mbedtls_aes_setkey_dec)(&context, Bytes(key),
                                                                static_cast<unsigned>(key.size() * 8));
    std::string vector(initialVector);
    std::string result(data.size(), '\0');
    mbedtls_aes_crypt_cbc(&context, encrypt ? MBEDTLS_AES_ENCRYPT : MBEDTLS_AES_DECRYPT, data.size(),
                          Bytes(vector), Bytes(data), Bytes(result));
    mbedtls_aes_free(&context);
    return result;
}

} // namespace engine
