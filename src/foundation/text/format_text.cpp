/*
 * Fills numbered placeholders such as {0} or {1:format} with arguments. FormatText lets Fill build
 * the result, and Fill asks TextArgument::ToString for each value. One bad placeholder discards
 * the whole attempt: FormatText then logs an error and returns the text unfilled. Arguments that
 * no placeholder names are no error.
 */
#include "foundation/text/format_text.h"

#include "engine/base/log.h"

#include <charconv>
#include <optional>

namespace foundation {

namespace {

std::optional<std::string> Fill(std::string_view text, std::initializer_list<TextArgument> arguments,
                                const Culture& culture)
{
    std::string filled;
    for (std::size_t at = 0; at < text.size(); ++at) {
        const char letter = text[at];
        if (letter != '{' && letter != '}') {
            filled += letter;
            continue;
        }
        // A doubled brace stands for a single one: "{{0}}" comes out as "{0}" and takes no
        // argument.
        if (at + 1 < text.size() && text[at + 1] == letter) {
            filled += letter;
            ++at;
            continue;
        }
        const auto end = text.find('}', at);
        // Here a closing brace has no partner, or an opening one is never closed.
        if (letter == '}' || end == std::string_view::npos) {
            return std::nullopt;
        }
        const std::string_view placeholder = text.substr(at + 1, end - at - 1);
        const auto colon = placeholder.find(':');
        std::size_t index = 0;
        // Without a colon, find gives npos, the largest value, so the index runs to the end of the
        // placeholder.
        const char* last = placeholder.data() + std::min(colon, placeholder.size());
        const auto [stop, error] = std::from_chars(placeholder.data(), last, index);
        // The digits have to fill the whole part before the colon: "{}" and "{1x}" both fail.
        if (error != std::errc() || stop != last || index >= arguments.size()) {
            return std::nullopt;
        }
        const std::string_view format = colon == std::string_view::npos ? "" : placeholder.substr(colon + 1);
        filled += arguments.begin()[index].ToString(format, culture);
        // The loop's own step then moves past the closing brace.
        at = end;
    }
    return filled;
}

} // namespace

std::string TextArgument::ToString(std::string_view format, const Culture& culture) const
{
    return std::visit(
        [&](const auto& held) -> std::string {
            using Held = std::remove_cvref_t<decltype(held)>;
            if constexpr (std::is_same_v<Held, std::string_view>) {
                return std::string(held);
            } else if constexpr (std::is_same_v<Held, Number>) {
                // A Number has its own notation and ignores format and culture, as text does
                // above.
                return held.ToNiceString();
            } else {
                return FormatNumber(held, format, culture);
            }
        },
        value);
}

std::string FormatText(std::string_view text, std::initializer_list<TextArgument> arguments,
                       const Culture& culture)
{
    if (auto filled = Fill(text, arguments, culture)) {
        return *std::move(filled);
    }
    engine::Log::Error("The placeholders of \"{}\" don't fit its {} arguments", text, arguments.size());
    return std::string(text);
}

} // namespace foundation
