#include "engine/data/crypto.h"

#include <doctest/doctest.h>

using namespace engine;

TEST_CASE("bytes become Base64 and come back, and nothing else is taken for it")
{
    struct Row {
        std::string_view bytes;
        std::string_view text;
    };
    for (const auto& [bytes, text] :
         {Row{"", ""}, Row{"f", "Zg=="}, Row{"fo", "Zm8="}, Row{"foo", "Zm9v"}, Row{"foob", "Zm9vYg=="},
          Row{std::string_view("\0\xFF\x80>?", 5), "AP+APj8="}}) {
        CHECK(EncodeBase64(bytes) == text);
        CHECK(DecodeBase64(text) == bytes);
    }
    for (const std::string_view text : {"Zg", "Zg=", "Z===", "====", "Zm9v\n", "Zm-v", "Zg==Zg=="}) {
        CAPTURE(text);
        CHECK_FALSE(DecodeBase64(text));
    }
}

TEST_CASE("the cipher writes what others can read, and knows damage")
{
    const std::string key(32, 'k');
    const std::string vector(16, 'i');
    const std::string packed = EncryptAes("0123456789abcdef", key, vector);
    CHECK(ToHex(packed) == "471e64cc510482e98305e3091b78fdbd4f2ca13d41b5fce687bc9f9c4b1a2f19");
    CHECK(ToHex(EncryptAes("abc", key, vector)) == "7810fffbaac2e7f9a61c2ab94bdd41a6");
    CHECK(DecryptAes(packed, key, vector) == "0123456789abcdef");
    CHECK_FALSE(DecryptAes(packed.substr(0, 16), key, vector));
    CHECK_FALSE(DecryptAes(packed.substr(0, 31), key, vector));
    CHECK_FALSE(DecryptAes("", key, vector));
    CHECK_THROWS(EncryptAes("abc", key, "short"));
}
