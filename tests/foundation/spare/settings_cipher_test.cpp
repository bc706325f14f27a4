/*
 * Checks that AESCryptographer returns a text only for an intact message and the right key, and
 * that SettingsTexts finds its files by name. Damaged input has to end in a FormatError, not in a
 * wrong text.
 */
#include "engine/data/crypto.h"
#include "expected_errors.h"
#include "foundation/format/number_format.h"
#include "foundation/spare/settings_cipher.h"

#include <doctest/doctest.h>

using namespace foundation;

TEST_CASE("an enciphered text comes back only with its key, and whole")
{
    const AESCryptographer cipher("0123456789abcdefghijABCDEFGHIJxy");
    // 44 characters of Base64 hold 32 bytes, two AES blocks, even for an empty text.
    CHECK(cipher.Encrypt("").size() == 44);
    // The same text is enciphered differently each time, so results cannot be compared to see
    // whether texts are equal.
    CHECK(cipher.Encrypt("text") != cipher.Encrypt("text"));
    for (const char* text : {"", "text", "日本語, and a text that takes more than two blocks"}) {
        CHECK(cipher.Decrypt(cipher.Encrypt(text)) == text);
    }
    // Valid Base64, but 20 bytes are no whole number of 16-byte blocks.
    const std::string half = engine::EncodeBase64(std::string(20, 'x'));
    for (const char* text : {"", "no Base64!", half.c_str()}) {
        CHECK_THROWS_AS(cipher.Decrypt(text), FormatError);
    }
    const AESCryptographer other("0123456789abcdefghijABCDEFGHIJxz");
    // A wrong key mostly breaks the padding and throws, but by chance it can pass and yield
    // nonsense. Both are accepted, as long as the text does not come back.
    bool same = false;
    try {
        same = other.Decrypt(cipher.Encrypt("text")) == "text";
    } catch (const FormatError&) {
    }
    CHECK_FALSE(same);
    CHECK_THROWS_AS(AESCryptographer("short").Encrypt("text"), std::invalid_argument);
}

TEST_CASE("settings texts are found by name")
{
    const ExpectedErrors errors{"Cannot load encrypted Remote Settings"};
    FrameworkSettings settings;
    settings.remoteSettingsPath = "texts/";
    CHECK(SettingsTexts::Load("languages", settings)->find("English") != std::string::npos);
    CHECK(SettingsTexts::LoadAll(settings).contains("languages"));
    CHECK_THROWS_AS(SettingsTexts::Load("nowhere", settings), std::out_of_range);
    // Without settings there is no folder to look in, and the result is empty.
    CHECK_FALSE(SettingsTexts::Load("languages", std::nullopt));
}
