/*
 * Words the contents of a chest in two steps: first the cards, then, if there are batteries, a
 * sentence around them.
 */
#include "ui/looks/chest_words.h"

#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"

namespace ui {

using foundation::FormatText;
using foundation::Translate;

std::string ChestWords(const shop::ChestContents& contents, const char* cards)
{
    const std::string words = FormatText(Translate(cards), contents.cards);
    // The finished card phrase becomes the first argument of the longer sentence. A single battery
    // has a text of its own, which gets no number.
    return contents.batteries == 0 ? words
           : contents.batteries == 1
               ? FormatText(Translate("Main/shop_and_battery"), words)
               : FormatText(Translate("Main/shop_and_batteries"), words, contents.batteries);
}

} // namespace ui
