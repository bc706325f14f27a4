/*
 * Checks the splitting of names into words, the signs of numbers, and markup for size and colour.
 */
#include "foundation/spare/text_markup.h"

#include <doctest/doctest.h>

using namespace foundation;

TEST_CASE("texts are split and marked up")
{
    CHECK(ToTitleCase("MaxLevelReached") == "Max Level Reached");
    CHECK(ToTitleCase("aBcD") == "a Bc D");
    CHECK(ToSentenceCase("MaxLevel") == "Max level");
    CHECK(ToSignedNumber(4.6) == "+5");
    // Rounded to 0 first, so no sign is left.
    CHECK(ToSignedNumber(-0.2) == "0");
    CHECK(ToRelativeSize("x", 2) == "<size=200%>x</size>");
    // Half becomes 80 in hexadecimal, and an alpha of 2 is held at FF.
    CHECK(ToColor("x", {1, 0.5f, 0, 2}) == "<color=#FF8000FF>x</color>");
    CHECK(SanitizeQuotes("“It’s…”") == "\"It's.\"");
}
