/*
 * Converts hangar ids to and from text, and throws when the text doesn't parse.
 */
#include "core/types/hangar_id.h"

#include <charconv>
#include <stdexcept>

namespace core {

namespace {

bool ReadNumber(std::string_view text, int& number)
{
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Parsing stops at the first character that isn't a digit, so the end is compared as well:
    // "1x" fails. A minus sign does parse, hence the last test.
    return error == std::errc() && end == text.data() + text.size() && number >= 0;
}

} // namespace

HangarId::HangarId(std::string_view text)
{
    const auto p = text.find('P');
    const auto h = text.find('H');
    // For "P12H3", p is 0 and h is 3, which gives "12" and "3".
    if (p == text.npos || h == text.npos || h < p || !ReadNumber(text.substr(p + 1, h - p - 1), planet) ||
        !ReadNumber(text.substr(h + 1), hangar)) {
        Refuse(text);
    }
}

void HangarId::Refuse(std::string_view text)
{
    throw std::invalid_argument("Invalid identification format. " + std::string(text));
}

std::string HangarId::ToString() const
{
    return "P" + std::to_string(planet) + "H" + std::to_string(hangar);
}

} // namespace core
