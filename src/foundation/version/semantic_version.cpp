/*
 * Reads versions of three numbers strictly and writes them back. A text is split at its dots, each
 * number must fill its whole part, and anything else throws before the text is stored.
 */
#include "foundation/version/semantic_version.h"

#include <fmt/format.h>

#include <charconv>
#include <stdexcept>
#include <vector>

namespace foundation {

namespace {

bool ReadNumber(std::string_view text, int& number)
{
    // from_chars accepts neither blanks nor a plus, so both are taken off first: " +7 " reads as
    // 7. "+-7" keeps its plus and fails, where otherwise it would pass as -7.
    const auto isBlank = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (!text.empty() && isBlank(text.front())) {
        text.remove_prefix(1);
    }
    while (!text.empty() && isBlank(text.back())) {
        text.remove_suffix(1);
    }
    if (text.starts_with('+') && !text.starts_with("+-")) {
        text.remove_prefix(1);
    }
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // A rest such as the "a" of "7a" fails here, as does a number too large for int.
    return error == std::errc() && end == text.data() + text.size();
}

std::vector<std::string_view> Split(std::string_view text)
{
    std::vector<std::string_view> parts;
    // Empty parts are kept, so "1..2" has three and fails at the middle one. The views point into
    // the caller's text.
    for (size_t dot = text.find('.'); dot != text.npos; dot = text.find('.')) {
        parts.push_back(text.substr(0, dot));
        text.remove_prefix(dot + 1);
    }
    parts.push_back(text);
    return parts;
}

} // namespace

SemanticVersion::SemanticVersion(std::string_view text)
{
    if (text.empty()) {
        return;
    }
    const auto parts = Split(text);
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    const bool valid = parts.size() >= 3 &&
                       (parts.size() == 3 || (!parts[3].empty() && !isDigit(parts[3][0]))) &&
                       ReadNumber(parts[0], numbers.major) && ReadNumber(parts[1], numbers.minor) &&
                       ReadNumber(parts[2], numbers.patch);
    if (!valid) {
        throw std::invalid_argument(fmt::format("Invalid version format. {}", text));
    }
    versionText = text;
}

SemanticVersion::SemanticVersion(int major, int minor, int patch)
    : versionText(fmt::format("{}.{}.{}", major, minor, patch)), numbers{major, minor, patch}
{
}

std::string SemanticVersion::ToString() const
{
    return fmt::format("{}.{}.{}", numbers.major, numbers.minor, numbers.patch);
}

} // namespace foundation
