/*
 * Turns all visible texts into one list of triangles in world space and draws them with a single
 * call. Draw empties the list and hands each text that the camera's mask lets through to Add,
 * which makes six corners a glyph. FindGlyph supplies each glyph's place in a shared texture page
 * and fills that page as new glyphs turn up; they stay there as long as the painter lives.
 */
#include "engine/render/text_painter.h"

#include "engine/base/log.h"
#include "engine/render/buffer_offset.h"
#include "engine/render/camera.h"
#include "engine/render/device.h"
#include "engine/render/render_list.h"
#include "engine/scene/object.h"

#include <GLES3/gl3.h>
#include <glm/common.hpp>
#include <glm/gtc/type_ptr.hpp>
#include <glm/matrix.hpp>

namespace engine {

namespace {

// The page's width and height in pixels; dividing by it turns pixels into texture coordinates.
constexpr int PageSize = 1024;

constexpr const char* VertexCode = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 colour;
layout(location = 3) in float rimWidth;
uniform mat4 viewProjection;
out vec2 at;
out vec4 ink;
out float rim;
void main()
{
    gl_Position = viewProjection * vec4(place, 1.0);
    at = texturePlace;
    ink = colour;
    rim = rimWidth;
})";

// The page tells how far each point is from the glyph's outline, which lies at one half.
constexpr const char* FragmentCode = R"(
in vec2 at;
in vec4 ink;
in float rim;
uniform sampler2D page;
out vec4 result;
void main()
{
    float distance = texture(page, at).r;
    float soft = max(fwidth(distance) * 0.7, 0.001);
    float inside = smoothstep(0.5 - soft, 0.5 + soft, distance);
    float edge = 0.5 - rim * 0.4;
    float covered = smoothstep(edge - soft, edge + soft, distance);
    vec3 colour = mix(vec3(0.07, 0.05, 0.18), ink.rgb, inside);
    result = vec4(colour, 1.0) * (covered * ink.a);
})";

} // namespace

TextPainter::TextPainter(GraphicsDevice& owner)
    : device(owner), shader("world text", VertexCode, FragmentCode)
{
    glGenTextures(1, &page);
    glBindTexture(GL_TEXTURE_2D, page);
    // Zeros mean far outside any outline, so the gaps between glyphs stay invisible.
    const std::vector<std::uint8_t> empty(static_cast<std::size_t>(PageSize) * PageSize);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, PageSize, PageSize, 0, GL_RED, GL_UNSIGNED_BYTE, empty.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(1, &buffer);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    // Whatever isn't a float is normalised: colour bytes from 0 to 255 reach the shader as 0 to 1.
    const auto attribute = [](GLuint place, GLint size, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, size, type, type != GL_FLOAT, sizeof(Vertex), BufferOffset(offset));
    };
    attribute(0, 3, GL_FLOAT, offsetof(Vertex, place));
    attribute(1, 2, GL_FLOAT, offsetof(Vertex, texture));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, colour));
    attribute(3, 1, GL_FLOAT, offsetof(Vertex, rim));
}

TextPainter::~TextPainter()
{
    glDeleteTextures(1, &page);
    glDeleteBuffers(1, &buffer);
    glDeleteVertexArrays(1, &vertexArray);
}

// Draws a glyph into the page the first time it is asked for. The entry is made before that, so a
// glyph without pixels, or one that found no room, is remembered with size 0: it gives triangles
// without area and isn't drawn or logged again.
const TextPainter::Glyph& TextPainter::FindGlyph(std::uint16_t face, std::uint32_t glyph)
{
    // The face fills the upper half of the key: face 2 with glyph 5 becomes 0x200000005.
    const auto [found, isNew] = glyphs.try_emplace(static_cast<std::uint64_t>(face) << 32 | glyph);
    Glyph& info = found->second;
    if (!isNew) {
        return info;
    }
    const text::GlyphPicture picture = text::Fonts::Get().Draw(face, glyph);
    if (picture.pixels.empty()) {
        return info;
    }
    // Glyphs fill rows from left to right. With free.x at 1000 a glyph 30 wide would end at 1030,
    // past 1024, so it opens a new row, one pixel below the tallest glyph of the last one.
    if (free.x + picture.width > PageSize) {
        free = {0, free.y + rowHeight + 1};
        rowHeight = 0;
    }
    if (free.y + picture.height > PageSize) {
        Log::Error("[TextPainter] there are too many different letters in the world");
        return info;
    }
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, page);
    // The rows of a picture follow each other without padding. At the default alignment of 4,
    // widths that aren't multiples of 4 would come out slanted.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, free.x, free.y, picture.width, picture.height, GL_RED, GL_UNSIGNED_BYTE,
                    picture.pixels.data());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    const glm::vec2 size(picture.width, picture.height);
    info.corner = {picture.x, picture.y};
    info.size = size / static_cast<float>(text::GlyphPicture::Size);
    // A glyph 32 pixels wide at x 512 reaches from 0.5 to 0.53125.
    info.from = glm::vec2(free) / static_cast<float>(PageSize);
    info.to = info.from + size / static_cast<float>(PageSize);
    // The spare pixel keeps linear filtering from picking up the neighbour's edge.
    free.x += picture.width + 1;
    rowHeight = std::max(rowHeight, picture.height);
    return info;
}

void TextPainter::Add(const WorldText& text)
{
    const glm::mat4& world = text.Owner().WorldMatrix();
    // A negative determinant means that the object is mirrored; negating x beforehand cancels
    // that.
    const float side = glm::determinant(glm::mat3(world)) < 0 ? -1.0f : 1.0f;
    const auto& lines = text.placed.lines;
    std::size_t line = 0;
    for (std::size_t i = 0; i < text.placed.glyphs.size(); ++i) {
        // A loop, since several lines can begin at the same glyph when some are empty: with lines
        // that start at 0, 5 and 5, glyph 5 belongs to the third.
        while (line + 1 < lines.size() && i >= lines[line + 1].firstGlyph) {
            ++line;
        }
        const text::PlacedGlyph& placed = text.placed.glyphs[i];
        const Glyph& glyph = FindGlyph(placed.face, placed.glyph);
        const glm::vec2 low = glm::vec2(placed.x - lines[line].width / 2, placed.y + text.placed.height / 2) +
                              glyph.corner * placed.size;
        const glm::vec2 high = low + glyph.size * placed.size;
        const text::Look& look = text.paragraph.Looks()[static_cast<std::size_t>(placed.look)];
        // Clamped, as the corners store the channels in bytes.
        const glm::vec4 colour = glm::clamp(look.colour.value_or(text.colour).Rgba(), 0.0f, 1.0f) * 255.0f;
        // A look with its own colour is also multiplied by the text's alpha, so that it fades
        // along with the rest. Without one the colour already holds that alpha, and a second time
        // would fade it too much.
        const auto corner = [&](float x, float y, float u, float v) {
            vertices.push_back({glm::vec3(world * glm::vec4(x * side, y, 0, 1)),
                                {u, v},
                                {static_cast<std::uint8_t>(colour.r), static_cast<std::uint8_t>(colour.g),
                                 static_cast<std::uint8_t>(colour.b),
                                 static_cast<std::uint8_t>(colour.a * (look.colour ? text.colour.a : 1))},
                                text.rim});
        };
        // Pictures are stored from the top row down while y points up, so the low corners take the
        // larger texture coordinate.
        corner(low.x, low.y, glyph.from.x, glyph.to.y);
        corner(high.x, low.y, glyph.to.x, glyph.to.y);
        corner(high.x, high.y, glyph.to.x, glyph.from.y);
        corner(low.x, low.y, glyph.from.x, glyph.to.y);
        corner(high.x, high.y, glyph.to.x, glyph.from.y);
        corner(low.x, high.y, glyph.from.x, glyph.from.y);
    }
}

void TextPainter::Draw(const Camera& camera)
{
    vertices.clear();
    for (const WorldText* text : RenderList::Of<WorldText>()) {
        // Layers are bits: one shared with the camera's mask is enough.
        if (text->visible && (text->Owner().layer & camera.mask) != 0) {
            Add(*text);
        }
    }
    if (vertices.empty()) {
        return;
    }
    const glm::mat4 viewProjection = camera.Projection() * camera.View();
    shader.Use();
    glUniformMatrix4fv(shader.Uniform("viewProjection"), 1, GL_FALSE, glm::value_ptr(viewProjection));
    // FindGlyph may have bound the page already, but only if a glyph was new, so it is bound here
    // in any case.
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, page);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_STREAM_DRAW);
    // Texts can be seen from behind too. They are hidden by what stands in front of them but write
    // no depth, or the clear parts of their rectangles would hide other texts. The shader's
    // colours are already multiplied by alpha, hence GL_ONE.
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_FALSE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(vertices.size()));
    device.CountDraw();
}

} // namespace engine
