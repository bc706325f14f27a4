#pragma once

#include "foundation/format/number_format.h"
#include "foundation/number/number.h"

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

namespace foundation {

/// What a placeholder of a text can be filled with.
class TextArgument {
public:
    TextArgument(std::string_view text) : value(text) {}
    TextArgument(const std::string& text) : value(std::string_view(text)) {}
    TextArgument(const char* text) : value(std::string_view(text)) {}
    TextArgument(std::integral auto number) : value(static_cast<double>(number)) {}
    TextArgument(float number) : value(number) {}
    TextArgument(double number) : value(number) {}
    TextArgument(const Number& number) : value(number) {}

    std::string ToString(std::string_view format, const Culture& culture) const;

private:
    std::variant<std::string_view, double, float, Number> value;
};

/// Fills {0}, {1} … and {0:N1}. Doubled braces stand for one. A text whose placeholders don't fit its
/// arguments stays as it is and is logged: a slip in a translation must not stop the game.
std::string FormatText(std::string_view text, std::initializer_list<TextArgument> arguments,
                       const Culture& culture = Culture::Current());

template <class... Arguments>
    requires(std::convertible_to<const Arguments&, TextArgument> && ...)
std::string FormatText(std::string_view text, const Arguments&... arguments)
{
    return FormatText(text, {TextArgument(arguments)...});
}

} // namespace foundation
