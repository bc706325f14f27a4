/*
 * Checks that the Japanese font moves to the front or the back of a fallback list while the other
 * fonts keep their order.
 */
#include "foundation/spare/font_fallbacks.h"

#include <doctest/doctest.h>

TEST_CASE("the Japanese font comes first in Japanese, and last in all other languages")
{
    std::vector<std::string> fonts{"Latin", "JP-MPLUS1p-Bold SDF", "Korean"};
    foundation::ReorderFontFallbacks(fonts, "ja");
    CHECK(fonts == std::vector<std::string>{"JP-MPLUS1p-Bold SDF", "Latin", "Korean"});
    // Starts from the list the first call left, so the font has to travel from the front to the
    // back.
    foundation::ReorderFontFallbacks(fonts, "en");
    CHECK(fonts == std::vector<std::string>{"Latin", "Korean", "JP-MPLUS1p-Bold SDF"});
}
