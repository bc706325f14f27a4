#pragma once

#include <cstddef>
#include <string_view>

namespace engine::text {

/// Reads the character at `at` and moves on to the next one. Broken bytes read as U+FFFD.
inline char32_t NextCharacter(std::string_view utf8, std::size_t& at)
{
    const auto lead = static_cast<unsigned char>(utf8[at++]);
    if (lead < 0x80) {
        return lead;
    }
    const int more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC0 ? 1 : 0;
    char32_t character = lead & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        if (at >= utf8.size() || (static_cast<unsigned char>(utf8[at]) & 0xC0) != 0x80) {
            return 0xFFFD;
        }
        character = character << 6 | (static_cast<unsigned char>(utf8[at++]) & 0x3F);
    }
    return more == 0 ? 0xFFFD : character;
}

/// 0 in an empty text.
inline char32_t LastCharacter(std::string_view utf8)
{
    if (utf8.empty()) {
        return 0;
    }
    std::size_t at = utf8.size() - 1;
    while (at > 0 && (static_cast<unsigned char>(utf8[at]) & 0xC0) == 0x80) {
        --at;
    }
    return NextCharacter(utf8, at);
}

} // namespace engine::text
