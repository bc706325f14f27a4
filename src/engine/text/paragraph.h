#pragma once

#include "engine/base/colour.h"
#include "engine/text/font.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine::text {

/// One glyph or picture of a text, placed from the text's upper left corner, y upwards.
struct PlacedGlyph {
    std::uint16_t face;
    std::uint32_t glyph;
    float x; ///< the pen: left end of the glyph's baseline
    float y;
    float size;
    std::uint32_t character; ///< counts what the reader sees, mark-up left out
    std::int16_t look;       ///< in Paragraph::Looks
};

/// What mark-up changes.
struct Look {
    Weight weight = Weight::Bold;
    bool italic = false;
    float size = 1; ///< times the text's own size
    std::optional<Colour> colour;
    std::string sprite; ///< the picture that stands for the glyph
    int link = -1;
};

struct TextLine {
    float width;
    float y; ///< the baseline
    std::size_t firstGlyph;
};

/// A text with its mark-up read and its glyphs chosen, ready to be broken into lines of any width.
///
/// Mark-up: <b>, <i>, <size=N>, <size=N%>, <color=#RRGGBBAA>, <sprite name=…> and <link=…>. Anything else in
/// angle brackets is text.
class Paragraph {
public:
    Paragraph() = default;
    /// `size` is only there to turn <size=N> into a share of it.
    Paragraph(std::string_view markup, Weight weight, float size);
    /// What people wrote: without mark-up.
    static Paragraph Plain(std::string_view text, Weight weight);

    /// In shares of the font's size, without any line breaks but the text's own.
    float Width() const { return naturalWidth; }
    bool IsEmpty() const { return items.empty(); }
    std::uint32_t Characters() const { return characters; }
    const std::vector<Look>& Looks() const { return looks; }
    const std::vector<std::string>& Links() const { return links; }
    const std::string& Letters() const { return letters; }

    struct Placed {
        std::vector<PlacedGlyph> glyphs;
        std::vector<TextLine> lines;
        float width = 0;
        float height = 0;
    };
    /// Breaks between words, or between Japanese letters, where a line gets wider than `width`.
    Placed Place(float size, float width, float lineHeight) const;
    /// The least width that takes no more lines than this one, and tears no more phrases than it must. There
    /// they are about equally long, and no word is left alone in the last one.
    float EvenWidth(float size, float width) const;

private:
    struct Item {
        ShapedGlyph shaped;
        float advance; // in shares of the text's size
        std::uint32_t character;
        std::int16_t look;
        bool space;
        bool newLine;
        bool mayBreakBefore;
        bool beginsPhrase = false;
    };
    void Measure();
    void Append(std::string_view piece, Weight weight);
    /// Where the line ends that begins there: as many items as fit, at least one.
    std::size_t EndOfLine(std::size_t first, float widest) const;
    std::size_t CountLines(float widest) const;
    /// The lines that end in the middle of a Japanese phrase.
    std::size_t CountTorn(float widest) const;
    float LongestWord() const;

    std::vector<Item> items;
    std::vector<Look> looks;
    std::vector<std::string> links;
    std::string letters;
    std::uint32_t characters = 0;
    float naturalWidth = 0;
};

} // namespace engine::text
