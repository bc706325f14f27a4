#include "engine/data/crypto.h"

#include <array>
#include <cstdint>
#include <stdexcept>

namespace engine {

namespace {

constexpr std::size_t KeySize = 32;
constexpr std::size_t BlockSize = 16;
constexpr std::string_view Base64Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

void CheckSizes(std::string_view key, std::string_view initialVector)
{
    if (key.size() != KeySize || initialVector.size() != BlockSize) {
        throw std::invalid_argument("a cipher needs a key of 32 bytes and an initial vector of 16");
    }
}

} // namespace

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
    std::string text;
    text.reserve((data.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < data.size(); i += 3) {
        const std::string_view bytes = data.substr(i, 3);
        std::uint32_t bits = 0;
        for (std::size_t k = 0; k < 3; ++k) {
            bits = bits << 8 | (k < bytes.size() ? static_cast<unsigned char>(bytes[k]) : 0u);
        }
        for (std::size_t k = 0; k < 4; ++k) {
            text += k <= bytes.size() ? Base64Letters[bits >> (18 - 6 * k) & 63] : '=';
        }
    }
    return text;
}

std::optional<std::string> DecodeBase64(std::string_view text)
{
    static const auto values = [] {
        std::array<std::int8_t, 256> all{};
        all.fill(-1);
        for (std::size_t i = 0; i < Base64Letters.size(); ++i) {
            all[static_cast<unsigned char>(Base64Letters[i])] = static_cast<std::int8_t>(i);
        }
        return all;
    }();
    if (text.size() % 4 != 0) {
        return std::nullopt;
    }
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    text.remove_suffix(padding);
    std::string data;
    data.reserve(text.size() * 3 / 4);
    std::uint32_t bits = 0;
    int waiting = 0; // of the bits, those that make no whole byte yet
    for (const char letter : text) {
        const std::int8_t value = values[static_cast<unsigned char>(letter)];
        if (value < 0) {
            return std::nullopt;
        }
        bits = bits << 6 | static_cast<std::uint32_t>(value);
        waiting += 6;
        if (waiting >= 8) {
            waiting -= 8;
            data += static_cast<char>(bits >> waiting);
        }
    }
    return data;
}

std::string EncryptAes(std::string_view data, std::string_view key, std::string_view initialVector)
{
    CheckSizes(key, initialVector);
    const std::size_t padding = BlockSize - data.size() % BlockSize;
    return AesBlocks(std::string(data) + std::string(padding, static_cast<char>(padding)), key, initialVector,
                     true);
}

std::optional<std::string> DecryptAes(std::string_view data, std::string_view key,
                                      std::string_view initialVector)
{
    CheckSizes(key, initialVector);
    if (data.empty() || data.size() % BlockSize != 0) {
        return std::nullopt;
    }
    std::string result = AesBlocks(data, key, initialVector, false);
    const auto padding = static_cast<unsigned char>(result.back());
    if (padding < 1 || padding > BlockSize || !result.ends_with(std::string(padding, result.back()))) {
        return std::nullopt;
    }
    result.resize(result.size() - padding);
    return result;
}

} // namespace engine
