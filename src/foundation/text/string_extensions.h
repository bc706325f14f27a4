#pragma once

#include <string>
#include <string_view>

namespace foundation {

/// For plain letters, whatever their case in the text; the prefix is written small.
bool StartsWithAnyCase(std::string_view text, std::string_view prefix);
/// The first characters, whole ones.
std::string Truncate(std::string_view value, int limit);
/// A link that opens a mail with subject and body.
std::string GetEmailString(std::string_view to, std::string_view subject, std::string_view body);
std::string EscapeURL(std::string_view text);

} // namespace foundation
