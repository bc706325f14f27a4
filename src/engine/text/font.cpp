/*
 * Turns text into placed glyphs and glyphs into distance pictures. Shape cuts the text into runs
 * by FaceFor's choice of face and lets HarfBuzz shape them; Draw takes the face and glyph numbers
 * from there, has FreeType render the glyph and turns its coverage into distances with
 * DistanceLine. A face number may carry the LyingEight mark, which Draw needs to turn the glyph,
 * so callers must pass it on unchanged. Both libraries read the same font bytes, which Face keeps
 * alive.
 */
#include "engine/text/font.h"

#include "engine/data/file.h"
#include "engine/text/utf8.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <stdexcept>
#include <string>

namespace engine::text {

namespace {

/// Squared distances to the nearest cell that is 0, along one line (Felzenszwalb and Huttenlocher).
class DistanceLine {
public:
    // `length` is the longest line that Run will get. There is one border more than cells, because
    // each stretch needs a left and a right end.
    explicit DistanceLine(int length)
        : values(static_cast<std::size_t>(length)), vertices(values.size()), borders(values.size() + 1)
    {
    }

    // Each cell i stands for a parabola, its value plus (x - i) squared, and the result is the
    // lowest one at each x. The first pass keeps the parabolas that are lowest somewhere, with the
    // borders between them; the second reads the heights off. Cells 0, Far, Far, 0 become 0, 1, 1,
    // 0: the outer parabolas meet at 1.5 and hide the two between.
    void Run(float* cells, int count, std::ptrdiff_t stride)
    {
        for (int i = 0; i < count; ++i) {
            // Copied, since the second pass writes over cells whose old values it still needs.
            values[Index(i)] = cells[i * stride];
        }
        int last = 0;
        vertices[0] = 0;
        borders[0] = -Far;
        borders[1] = Far;
        for (int i = 1; i < count; ++i) {
            float meet = Meet(i, vertices[Index(last)]);
            // A parabola that is overtaken at or before its own left border is lowest nowhere and
            // is dropped. The first one stays: a meeting point goes down to about -Far / 2, which
            // is still right of borders[0].
            while (meet <= borders[Index(last)]) {
                --last;
                meet = Meet(i, vertices[Index(last)]);
            }
            ++last;
            vertices[Index(last)] = i;
            borders[Index(last)] = meet;
            borders[Index(last) + 1] = Far;
        }
        for (int i = 0, k = 0; i < count; ++i) {
            while (borders[Index(k) + 1] < static_cast<float>(i)) {
                ++k;
            }
            const int vertex = vertices[Index(k)];
            cells[i * stride] = values[Index(vertex)] + static_cast<float>((i - vertex) * (i - vertex));
        }
    }

    static constexpr float Far = 1e12f;

private:
    static std::size_t Index(int i) { return static_cast<std::size_t>(i); }
    // Where the two parabolas cross; a and b must differ. Equal values at 0 and 4 give 16 / 8 = 2,
    // the middle.
    float Meet(int a, int b) const
    {
        return (values[Index(a)] + static_cast<float>(a * a) - values[Index(b)] - static_cast<float>(b * b)) /
               static_cast<float>(2 * (a - b));
    }

    std::vector<float> values;
    std::vector<int> vertices;
    std::vector<float> borders;
};

} // namespace

struct Fonts::Library {
    FT_Library handle = nullptr;
    Library() { FT_Init_FreeType(&handle); }
    ~Library() { FT_Done_FreeType(handle); }
};

struct Fonts::Face {
    FT_Face face = nullptr;
    hb_font_t* font = nullptr;

    Face(FT_Library library, const std::filesystem::path& file)
    {
        // A file that can't be read gives an empty blob, which FreeType then refuses, so that ends
        // in the exception below too.
        hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
        unsigned length = 0;
        const char* bytes = hb_blob_get_data(blob, &length); // last as long as the font below
        if (FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(bytes), static_cast<FT_Long>(length),
                               0, &face) != 0) {
            // The destructor doesn't run when the constructor throws, so the blob is released by
            // hand.
            hb_blob_destroy(blob);
            throw std::runtime_error("Can't read the font " + file.string());
        }
        FT_Set_Pixel_Sizes(face, 0, GlyphPicture::Size);
        hb_face_t* shape = hb_face_create(blob, 0);
        // The font keeps the face and the face keeps the blob, so the two releases below only give
        // up this function's own references. The font's scale stays at units per em, which is why
        // Shape divides by em; the pixel size above matters to Draw alone.
        font = hb_font_create(shape);
        hb_face_destroy(shape);
        hb_blob_destroy(blob);
    }
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;
    ~Face()
    {
        // FreeType goes first: it still points into the bytes that the font's release may free.
        FT_Done_Face(face);
        hb_font_destroy(font);
    }
};

Fonts& Fonts::Get()
{
    static Fonts fonts;
    return fonts;
}

Fonts::Fonts() : library(std::make_unique<Library>())
{
    // In the order of Weight, then what fills their gaps.
    for (const char* name : {"Mplus2-Bold.otf", "Mplus2-Black.otf", "NotoSans-Bold.ttf"}) {
        faces.push_back(std::make_unique<Face>(library->handle, Find(name)));
    }
    const FT_Face first = faces.front()->face;
    const auto em = static_cast<float>(first->units_per_EM);
    const float ascent = static_cast<float>(first->ascender) / em;
    const float descent = static_cast<float>(first->descender) / em;
    // Centres the span from ascent to descent in a line of height 1; descent is negative. Ascent 1
    // and descent -.4 give .8, so the span sticks out by .2 at both ends.
    baseline = (1 + ascent + descent) / 2;
}

// Needs the whole types of Library and Face. The faces are declared after the library and so are
// destroyed before it, as FreeType requires.
Fonts::~Fonts() = default;

std::filesystem::path Fonts::Find(std::string_view name)
{
    std::filesystem::path own = AssetPath("fonts/" + std::string(name));
    if (std::filesystem::exists(own)) {
        return own;
    }
    for (const std::filesystem::path folder :
         {"/usr/share/fonts/opentype/mplus", "/usr/share/fonts/truetype/noto"}) {
        if (std::filesystem::exists(folder / name)) {
            return folder / name;
        }
    }
    throw std::runtime_error("The font " + std::string(name) +
                             " is missing: install fonts-mplus and fonts-noto-core");
}

std::uint16_t Fonts::FaceFor(char32_t character, Weight weight) const
{
    const auto wanted = static_cast<std::uint16_t>(weight);
    if (character == U'∞') {
        return wanted | LyingEight;
    }
    // ASCII stays in the wanted face without a lookup, so plain text isn't split into runs.
    if (character < 0x80) {
        return wanted;
    }
    for (const std::uint16_t face : {wanted, std::uint16_t{2}}) {
        if (FT_Get_Char_Index(faces[face]->face, character) != 0) {
            return face;
        }
    }
    // When neither face has the character, the wanted one shows its glyph for missing characters.
    return wanted;
}

ShapedGlyph Fonts::ShapeLyingEight(std::uint16_t face, std::uint32_t start) const
{
    hb_font_t* font = faces[face & ~LyingEight]->font;
    hb_codepoint_t eight = 0;
    hb_glyph_extents_t size{};
    hb_font_get_nominal_glyph(font, U'8', &eight);
    hb_font_get_glyph_extents(font, eight, &size);
    const auto em = static_cast<float>(hb_face_get_upem(hb_font_get_face(font)));
    // HarfBuzz measures the height downwards from the top, so it is negative. Once turned, the
    // height of the 8 is its length along the line.
    const float length = static_cast<float>(-size.height) / em;
    const float margin = static_cast<float>(size.x_bearing) / em;
    const float middle = margin + static_cast<float>(size.width) / em / 2;
    // The turn leaves the glyph to the left of the pen, so x moves it right by its length and a
    // margin, and y brings its middle to half the height of an upright 8. Height .7, width .5 and
    // bearing .05 give advance .8, x .75 and y .05.
    return {face, eight, length + 2 * margin, length + margin, length / 2 - middle, start};
}

std::vector<ShapedGlyph> Fonts::Shape(std::string_view utf8, Weight weight)
{
    std::vector<ShapedGlyph> glyphs;
    hb_buffer_t* buffer = hb_buffer_create();
    std::size_t begin = 0;
    while (begin < utf8.size()) {
        // As far as one font reaches.
        std::size_t end = begin;
        const std::uint16_t face = FaceFor(NextCharacter(utf8, end), weight);
        // `next` reads ahead while `end` stays behind the last character that fits, so the first
        // one of another face begins the next run.
        for (std::size_t next = end; next < utf8.size(); end = next) {
            if (FaceFor(NextCharacter(utf8, next), weight) != face) {
                break;
            }
        }
        if ((face & LyingEight) != 0) {
            glyphs.push_back(ShapeLyingEight(face, static_cast<std::uint32_t>(begin)));
            begin = end;
            continue;
        }
        hb_buffer_clear_contents(buffer);
        // Passes the whole text with the run's place in it: the shaper sees the neighbouring
        // letters, and clusters count bytes from the start of the text, as `start` needs.
        hb_buffer_add_utf8(buffer, utf8.data(), static_cast<int>(utf8.size()), static_cast<unsigned>(begin),
                           static_cast<int>(end - begin));
        // Clearing the buffer has also cleared direction and script, which hb_shape needs, so they
        // are guessed anew for each run.
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(faces[face]->font, buffer, nullptr, 0);

        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        const auto em = static_cast<float>(hb_face_get_upem(hb_font_get_face(faces[face]->font)));
        for (unsigned i = 0; i < count; ++i) {
            glyphs.push_back({face, infos[i].codepoint, static_cast<float>(places[i].x_advance) / em,
                              static_cast<float>(places[i].x_offset) / em,
                              static_cast<float>(places[i].y_offset) / em, infos[i].cluster});
        }
        begin = end;
    }
    hb_buffer_destroy(buffer);
    return glyphs;
}

GlyphPicture Fonts::Draw(std::uint16_t face, std::uint32_t glyph)
{
    constexpr int reach = GlyphPicture::Reach;
    // An unknown face number throws here.
    const FT_Face from = faces.at(face & ~LyingEight)->face;
    GlyphPicture picture;
    // A quarter turn to the left in 16.16 fixed point, where 0x10000 is 1: x becomes -y and y
    // becomes x.
    FT_Matrix quarterTurn{0, -0x10000, 0x10000, 0};
    // The face keeps its transform between calls, so upright glyphs have to reset it.
    FT_Set_Transform(from, (face & LyingEight) != 0 ? &quarterTurn : nullptr, nullptr);
    if (FT_Load_Glyph(from, glyph, FT_LOAD_RENDER | FT_LOAD_NO_HINTING) != 0) {
        return picture;
    }
    const FT_GlyphSlot slot = from->glyph;
    const FT_Bitmap& bitmap = slot->bitmap;
    // Glyphs without ink, such as the space, give an empty picture of width 0.
    if (bitmap.rows == 0) {
        return picture;
    }
    picture.width = static_cast<int>(bitmap.width) + 2 * reach;
    picture.height = static_cast<int>(bitmap.rows) + 2 * reach;
    picture.x = static_cast<float>(slot->bitmap_left - reach) / GlyphPicture::Size;
    // From the bitmap's top up by the border, then down by the whole height. With 60 rows and a
    // top of 58, the height is 88 and y is (58 + 14 - 88) / 96, about -.17.
    picture.y = static_cast<float>(slot->bitmap_top + reach - picture.height) / GlyphPicture::Size;

    // Half-covered pixels say how far the outline is from their centre.
    const auto count = static_cast<std::size_t>(picture.width) * static_cast<std::size_t>(picture.height);
    // The starting values suit the border around the bitmap: it is outside the glyph, so its
    // distance to the glyph is still open and its distance to the outside is 0.
    std::vector<float> outside(count, DistanceLine::Far);
    std::vector<float> inside(count, 0);
    for (unsigned y = 0; y < bitmap.rows; ++y) {
        for (unsigned x = 0; x < bitmap.width; ++x) {
            // Rows may be padded, so they are found by pitch and not by width.
            const float covered =
                static_cast<float>(bitmap.buffer[static_cast<std::ptrdiff_t>(y) * bitmap.pitch +
                                                 static_cast<std::ptrdiff_t>(x)]) /
                255;
            const std::size_t at = (y + reach) * static_cast<std::size_t>(picture.width) + x + reach;
            const float off = 0.5f - covered;
            // Coverage .25 is .25 pixels outside and stores .0625 here and 0 in `inside`; .75 does
            // the reverse. Full and empty pixels know no outline of their own and get their
            // distance from the passes below.
            outside[at] = covered == 0 ? DistanceLine::Far : off > 0 ? off * off : 0;
            inside[at] = covered == 1 ? DistanceLine::Far : off < 0 ? off * off : 0;
        }
    }
    DistanceLine line(std::max(picture.width, picture.height));
    // Squared distances along x and y add up, so running all columns and then all rows over their
    // results gives distances in the plane.
    for (float* cells : {outside.data(), inside.data()}) {
        for (int x = 0; x < picture.width; ++x) {
            line.Run(cells + x, picture.height, picture.width);
        }
        for (int y = 0; y < picture.height; ++y) {
            line.Run(cells + static_cast<std::ptrdiff_t>(y) * picture.width, picture.width, 1);
        }
    }
    picture.pixels.resize(count);
    for (std::size_t i = 0; i < count; ++i) {
        // Positive outside the outline and negative inside. 14 pixels outside gives 0, and 14
        // inside would give 256, which the clamp brings down to 255.
        const float distance = std::sqrt(outside[i]) - std::sqrt(inside[i]);
        picture.pixels[i] = static_cast<std::uint8_t>(std::clamp(128 - distance * 128 / reach, 0.0f, 255.0f));
    }
    return picture;
}

} // namespace engine::text
