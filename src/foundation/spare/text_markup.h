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

} // namespace foundation
