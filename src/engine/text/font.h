#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string_view>
#include <vector>

namespace engine::text {

/// Lengths are shares of the font's size.
struct ShapedGlyph {
    std::uint16_t face;
    std::uint32_t glyph;
    float advance;
    float x;
    float y;
    std::uint32_t start; ///< the first byte that it stands for
};

/// How far each pixel is from a glyph's outline: 128 on it, 255 well inside, 0 `GlyphPicture::Reach` outside.
/// One picture serves all sizes, and outlines around the glyph too.
struct GlyphPicture {
    static constexpr int Size = 96; ///< pixels for the font's size
    static constexpr int Reach = 14;

    int width = 0;
    int height = 0;
    /// From the pen to the picture's lower left corner, as shares of the font's size.
    float x = 0;
    float y = 0;
    std::vector<std::uint8_t> pixels; ///< the top row first
};

enum class Weight { Bold, Black };

/// The game's fonts. Letters that a font lacks come from the next one.
class Fonts {
public:
    static Fonts& Get();

    /// Glyphs in reading order, kerning included.
    std::vector<ShapedGlyph> Shape(std::string_view utf8, Weight weight);
    GlyphPicture Draw(std::uint16_t face, std::uint32_t glyph);

    /// Where lines of text sit: how far the baseline lies below the top of a line as high as the font's size.
    float Baseline() const { return baseline; }

    /// The file, from the game's own assets or from the system's package; throws if it is nowhere.
    static std::filesystem::path Find(std::string_view name);

private:
    Fonts();
    ~Fonts();

    struct Library;
    struct Face;
    std::uint16_t FaceFor(char32_t character, Weight weight) const;
    ShapedGlyph ShapeLyingEight(std::uint16_t face, std::uint32_t start) const;

    /// None of them has a sign for infinity: marks the face whose 8 is laid on its side.
    static constexpr std::uint16_t LyingEight = 0x100;

    std::unique_ptr<Library> library;
    std::vector<std::unique_ptr<Face>> faces;
    float baseline = 0;
};

} // namespace engine::text
