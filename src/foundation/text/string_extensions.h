#pragma once

#include "engine/base/colour.h"

#include <string>
#include <string_view>

namespace foundation {

// Mark-up of the texts on screen.
std::string ToBold(std::string_view value);
std::string ToItalic(std::string_view value);
std::string ToSize(std::string_view value, int size);
/// 2 is twice the size.
std::string ToRelativeSize(std::string_view value, int multiplier);
std::string ToColor(std::string_view value, const engine::Colour& colour);
/// With a blank behind it.
std::string ToEmojiTag(std::string_view spriteName);

/// For plain letters, whatever their case in the text; the prefix is written small.
bool StartsWithAnyCase(std::string_view text, std::string_view prefix);
/// The first characters, whole ones.
std::string Truncate(std::string_view value, int limit);
/// MaxLevel is Max Level.
std::string ToTitleCase(std::string_view text);
/// MaxLevel is Max level.
std::string ToSentenceCase(std::string_view text);
/// Every word on its own line.
std::string ToLineCase(std::string_view text);
/// A whole number with its sign; zero has none.
std::string ToSignedNumber(double value);
/// Typographic quotes and dots as plain ones, for texts that carry addresses or commands.
std::string SanitizeQuotes(std::string_view input);

/// A link that opens a mail with subject and body.
std::string GetEmailString(std::string_view to, std::string_view subject, std::string_view body);
std::string EscapeURL(std::string_view text);

} // namespace foundation
