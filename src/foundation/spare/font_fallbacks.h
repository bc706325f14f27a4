#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {

/// Orders the fonts that are tried for what the main one lacks. Several scripts share characters that each
/// draws its own way: Japanese texts try the Japanese font first, all others last.
inline void ReorderFontFallbacks(std::vector<std::string>& fonts, std::string_view languageCode)
{
    constexpr std::string_view japaneseFont = "JP-MPLUS1p-Bold SDF";
    const bool isFirst = languageCode == "ja";
    std::ranges::stable_partition(fonts,
                                  [&](const std::string& font) { return (font == japaneseFont) == isFirst; });
}

} // namespace foundation
