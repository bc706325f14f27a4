/*
 * Works on texts byte by byte: compares a prefix, cuts to a number of characters and escapes for
 * links, with UTF-8 in mind where bytes and characters differ.
 */
#include "foundation/text/string_extensions.h"

#include <fmt/format.h>

#include <algorithm>

namespace foundation {

namespace {

bool IsUpper(char letter)
{
    return letter >= 'A' && letter <= 'Z';
}
} // namespace

bool StartsWithAnyCase(std::string_view text, std::string_view prefix)
{
    // substr stops at the end of a short text, and ranges::equal then fails on the unequal
    // lengths. Only the text is lowered, so a capital in the prefix matches nothing.
    return std::ranges::equal(text.substr(0, prefix.size()), prefix, {},
                              [](char letter) { return IsUpper(letter) ? letter - 'A' + 'a' : letter; });
}

std::string Truncate(std::string_view value, int limit)
{
    std::size_t end = 0;
    for (int count = 0; end < value.size(); ++end) {
        // Bytes of the form 10xxxxxx continue a UTF-8 character and aren't counted. "éab" with
        // limit 2 ends before "b", after three bytes.
        const bool startsCharacter = (value[end] & 0xC0) != 0x80;
        if (startsCharacter && ++count > limit) {
            break;
        }
    }
    return std::string(value.substr(0, end));
}

std::string GetEmailString(std::string_view to, std::string_view subject, std::string_view body)
{
    return fmt::format("mailto:{}?subject={}&body={}", to, EscapeURL(subject), EscapeURL(body));
}

std::string EscapeURL(std::string_view text)
{
    constexpr std::string_view reserved = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";
    std::string escaped;
    for (const char letter : text) {
        // A plain char may be negative, which would spoil the comparisons and the hex digits. "é"
        // becomes %c3%a9.
        const auto byte = static_cast<unsigned char>(letter);
        if (byte <= ' ' || byte >= 127 || reserved.find(letter) != std::string_view::npos) {
            escaped += fmt::format("%{:02x}", byte);
        } else {
            escaped += letter;
        }
    }
    return escaped;
}

} // namespace foundation
