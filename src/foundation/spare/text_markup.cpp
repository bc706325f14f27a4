/*
 * Builds rich-text tags around strings and reshapes plain strings for display. The functions keep
 * no state and return new strings, so they can be nested: ToBold(ToItalic("x")) gives
 * "<b><i>x</i></b>". Values go between the tags unescaped, so tags inside them stay tags. Letters
 * are told apart by their ASCII ranges, which leaves accented ones untouched.
 */
#include "foundation/spare/text_markup.h"

#include "foundation/format/number_format.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace foundation {

namespace {

bool IsLower(char letter)
{
    return letter >= 'a' && letter <= 'z';
}
bool IsUpper(char letter)
{
    return letter >= 'A' && letter <= 'Z';
}

/// Puts a blank before every capital that follows a small letter.
std::string SplitWords(std::string_view text, bool keepCapitals)
{
    std::string words;
    for (std::size_t i = 0; i < text.size(); ++i) {
        words += text[i];
        // In "MaxLevel" the x is small and the L a capital, so a blank goes between them. "HPBar"
        // stays whole, since no capital in it follows a small letter.
        if (IsLower(text[i]) && i + 1 < text.size() && IsUpper(text[i + 1])) {
            ++i;
            words += ' ';
            // The shift from 'A' to 'a' holds because IsUpper has just limited the letter to A to
            // Z.
            words += keepCapitals ? text[i] : static_cast<char>(text[i] - 'A' + 'a');
        }
    }
    return words;
}

} // namespace

std::string ToBold(std::string_view value)
{
    return fmt::format("<b>{}</b>", value);
}
std::string ToItalic(std::string_view value)
{
    return fmt::format("<i>{}</i>", value);
}
std::string ToSize(std::string_view value, int size)
{
    return fmt::format("<size={}>{}</size>", size, value);
}
std::string ToRelativeSize(std::string_view value, int multiplier)
{
    // The tag takes a percentage: a multiplier of 2 gives 200%.
    return fmt::format("<size={}%>{}</size>", multiplier * 100, value);
}
std::string ToColor(std::string_view value, const engine::Colour& colour)
{
    // Clamped first, so that a channel above 1 can't need more than two hex digits. 0.5 gives
    // 127.5, which rounds to 128 and prints as 80.
    const auto byte = [](float channel) { return std::lround(std::clamp(channel, 0.0f, 1.0f) * 255); };
    return fmt::format("<color=#{:02X}{:02X}{:02X}{:02X}>{}</color>", byte(colour.r), byte(colour.g),
                       byte(colour.b), byte(colour.a), value);
}
std::string ToEmojiTag(std::string_view spriteName)
{
    return fmt::format("<sprite name={}> ", spriteName);
}

std::string ToTitleCase(std::string_view text)
{
    return SplitWords(text, true);
}

std::string ToSentenceCase(std::string_view text)
{
    return SplitWords(text, false);
}

std::string ToLineCase(std::string_view text)
{
    std::string lines(text);
    // Two blanks in a row leave an empty line between the words.
    std::ranges::replace(lines, ' ', '\n');
    return lines;
}

std::string ToSignedNumber(double value)
{
    // Rounding comes before the choice of section: 2.5 becomes 3 and prints as "+3", while 0.4
    // becomes 0 and takes the last section.
    return FormatNumber(std::round(value), "+#;-#;0", Culture::Invariant());
}

std::string SanitizeQuotes(std::string_view input)
{
    constexpr std::array<std::pair<std::string_view, char>, 10> marks{{{"‘", '\''},
                                                                       {"’", '\''},
                                                                       {"‛", '\''},
                                                                       {"′", '\''},
                                                                       {"‚", ','},
                                                                       {"“", '"'},
                                                                       {"”", '"'},
                                                                       {"„", '"'},
                                                                       {"″", '"'},
                                                                       {"…", '.'}}};
    std::string plain;
    for (std::size_t i = 0; i < input.size();) {
        // The marks take several bytes in UTF-8, so they are compared as prefixes of the rest and
        // not char by char.
        const auto mark = std::ranges::find_if(
            marks, [&](const auto& pair) { return input.substr(i).starts_with(pair.first); });
        if (mark == marks.end()) {
            plain += input[i++];
        } else {
            plain += mark->second;
            // Skips the whole mark; a step of one byte would leave its tail in the result.
            i += mark->first.size();
        }
    }
    return plain;
}

} // namespace foundation
