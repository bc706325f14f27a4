#include "engine/ui/painter.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/render/buffer_offset.h"
#include "engine/render/device.h"
#include "engine/render/shader.h"
#include "engine/ui/shape_shader.h"

#include <GLES3/gl3.h>
#include <glm/gtc/type_ptr.hpp>

#include <chrono>
#include <cmath>
#include <cstddef>

namespace engine::ui {

namespace {

constexpr float BoxKind = 0;
constexpr float PictureKind = 1;
constexpr float LoosePictureKind = 2;
constexpr float GlyphKind = 3;

/// What of the shader a shape needs. Only large boxes are told apart: they fill most pixels, and many a chip
/// works out all paths of a shader for each.
enum class Need { All, Boxes, Faces };

Need NeedOf(const Painter::Shape& shape)
{
    constexpr float large = 0.1f * 1080 * 1920;
    if (shape.c.x != BoxKind || shape.size.x * shape.size.y < large) {
        return Need::All;
    }
    const bool isPlain = shape.b == glm::vec4(0) && shape.shadowColour >> 24 == 0 && shape.c.w < 0;
    return isPlain ? Need::Faces : Need::Boxes;
}

std::string FileOf(const std::string& picture)
{
    return "pictures/" + picture + ".png";
}

Image Read(const std::string& name)
{
    Image image = ReadImage(FileOf(name));
    if (image.IsEmpty()) {
        Log::Error("[Interface] There is no picture {}", name);
    }
    return image;
}

} // namespace

Painter::Painter(GraphicsDevice& drawnOn)
    : device(drawnOn),
      shader(std::make_unique<Shader>("ui", ShapeShader::Corners, ShapeShader::Pixels,
                                      std::vector{"pictures", "glyphs", "loose"})),
      boxShader(std::make_unique<Shader>("ui boxes", ShapeShader::Corners,
                                         "#define ONLY_BOXES\n" + std::string(ShapeShader::Pixels))),
      faceShader(std::make_unique<Shader>("ui faces", ShapeShader::Corners,
                                          "#define ONLY_BOXES\n#define ONLY_FACES\n" +
                                              std::string(ShapeShader::Pixels))),
      pictures(1024, 4, 4),
      glyphs(2048, 1, 4)
{
    glGenVertexArrays(1, &arrays);
    glGenBuffers(1, &buffer);
    glBindVertexArray(arrays);
    for (GLuint place = 0; place < 8; ++place) {
        glEnableVertexAttribArray(place);
        glVertexAttribDivisor(place, 1);
    }
    glBindVertexArray(0);
}

Painter::~Painter()
{
    for (const auto& [name, picture] : knownPictures) {
        glDeleteTextures(1, &picture.texture);
    }
    glDeleteBuffers(1, &buffer);
    glDeleteVertexArrays(1, &arrays);
}

std::uint32_t Painter::Pack(const Colour& colour) const
{
    constexpr Colour night = Colour::Hex(0x120C2E);
    const auto byte = [](float value) {
        return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
    };
    const auto lit = [&](float value, float dark) { return byte(std::lerp(dark, value, brush.light)); };
    return lit(colour.r, night.r) | lit(colour.g, night.g) << 8 | lit(colour.b, night.b) << 16 |
           byte(colour.a) << 24;
}

Painter::Shape& Painter::Add(float kind, glm::vec2 corner, glm::vec2 size)
{
    Shape& shape = shapes->emplace_back();
    const Affine& to = brush.toCanvas;
    shape.turn = {to.turn[0], to.turn[1]};
    shape.move = to * corner;
    shape.size = size;
    shape.clip = {brush.clip.min, brush.clip.max};
    shape.c = {kind, 0, brush.alpha, -1};
    return shape;
}

void Painter::Box(const BoxLook& look, glm::vec2 corner, glm::vec2 size)
{
    Shape& shape = Add(BoxKind, corner, size);
    shape.a = {look.shadow.offset, look.shadow.blur, look.shadow.spread, look.pressed};
    shape.b = {look.radius, look.border, look.lip, look.highlight};
    shape.colours[0] = Pack(look.face.top);
    shape.colours[1] = Pack(look.face.bottom);
    shape.colours[2] = Pack(look.edge);
    shape.colours[3] = Pack(look.lipColour);
    shape.shadowColour = Pack(look.shadow.colour);
    shape.c.w = look.sweep;
}

void Painter::Begin(double seconds)
{
    patience = seconds;
    spent = 0;
    unfinished = false;
}

template <class Key, class Thing, class Fetching>
const Thing& Painter::Find(std::unordered_map<Key, Thing>& store, const Key& key, Fetching fetch)
{
    if (const auto known = store.find(key); known != store.end()) {
        return known->second;
    }
    if (spent > patience) {
        static const Thing none;
        unfinished = isLacking = true;
        return none;
    }
    const auto begin = std::chrono::steady_clock::now();
    const Thing& fetched = store.emplace(key, fetch()).first->second;
    spent += std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    return fetched;
}

bool Painter::HasNews()
{
    return std::erase_if(awaited, [](const std::string& name) { return IsAssetHere(FileOf(name)); }) > 0;
}

const Painter::PictureInfo& Painter::FindPicture(const std::string& name)
{
    if (const auto known = knownPictures.find(name); known != knownPictures.end()) {
        return known->second;
    }
    if (!IsWantedAssetHere(FileOf(name))) {
        static const PictureInfo none;
        awaited.insert(name);
        return none;
    }
    // A large one would hold up a frame that reads it and gives it to the chip as well.
    Find(readPictures, name, [&] { return Read(name); });
    return Find(knownPictures, name, [&] { return Fetch(name); });
}

Painter::PictureInfo Painter::Fetch(const std::string& name)
{
    PictureInfo info;
    Image image = readPictures.extract(name).mapped();
    if (image.IsEmpty()) {
        return info;
    }
    MultiplyByAlpha(image);
    info.width = image.width;
    info.height = image.height;
    if (pictures.Fits(image.width, image.height)) {
        info.place = pictures.Add(image.width, image.height, image.pixels.data());
        return info;
    }
    glGenTextures(1, &info.texture);
    glBindTexture(GL_TEXTURE_2D, info.texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, image.width, image.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 image.pixels.data());
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return info;
}

void Painter::Picture(const PictureInfo& picture, glm::vec2 corner, glm::vec2 size, const Colour& tint,
                      Bounds part, float radius, Fill fill)
{
    if (picture.width == 0) {
        return;
    }
    Shape& shape = Add(picture.texture ? LoosePictureKind : PictureKind, corner, size);
    shape.texture = picture.texture;
    if (!picture.texture) {
        const glm::vec2 from(picture.place.x, picture.place.y);
        const glm::vec2 whole(picture.width, picture.height);
        part.min = (from + part.min * whole) / static_cast<float>(pictures.PageSize());
        part.max = (from + part.max * whole) / static_cast<float>(pictures.PageSize());
        shape.c.y = static_cast<float>(picture.place.page);
    }
    shape.a = {part.min, part.max};
    shape.b = {radius, static_cast<float>(fill.way), brush.grey ? 1 : 0, 0};
    shape.c.w = fill.amount;
    shape.colours[0] = Pack(tint);
}

const Painter::GlyphInfo& Painter::FindGlyph(std::uint16_t face, std::uint32_t glyph)
{
    const std::uint64_t key = static_cast<std::uint64_t>(face) << 32 | glyph;
    return Find(knownGlyphs, key, [&] { return Fetch(face, glyph); });
}

Painter::GlyphInfo Painter::Fetch(std::uint16_t face, std::uint32_t glyph)
{
    const text::GlyphPicture picture = text::Fonts::Get().Draw(face, glyph);
    GlyphInfo info{{}, picture.x, picture.y};
    if (picture.width > 0) {
        info.place = glyphs.Add(picture.width, picture.height, picture.pixels.data());
    }
    return info;
}

void Painter::Glyph(std::uint16_t face, std::uint32_t glyph, glm::vec2 pen, const GlyphLook& look)
{
    const GlyphInfo& info = FindGlyph(face, glyph);
    if (info.place.width == 0) {
        return;
    }
    const float pixel = look.size / text::GlyphPicture::Size;
    const glm::vec2 size = glm::vec2(info.place.width, info.place.height) * pixel;
    const glm::vec2 corner = pen + glm::vec2(info.x, info.y) * look.size;
    Shape& shape = Add(GlyphKind, corner, size);
    if (look.italic) {
        constexpr float slant = 0.2f;
        shape.move = brush.toCanvas * (corner + glm::vec2((corner.y - pen.y) * slant, 0));
        const glm::vec2 up = brush.toCanvas.turn * glm::vec2(slant, 1);
        shape.turn.z = up.x;
        shape.turn.w = up.y;
    }
    const glm::vec2 from = glm::vec2(info.place.x, info.place.y) / static_cast<float>(glyphs.PageSize());
    const glm::vec2 span =
        glm::vec2(info.place.width, info.place.height) / static_cast<float>(glyphs.PageSize());
    shape.a = {from, from + span};
    shape.b = {look.outline, look.shadow, text::GlyphPicture::Reach * pixel, 0};
    shape.colours[0] = Pack(look.colour);
    shape.c.y = static_cast<float>(info.place.page);
}

void Painter::ReadFrom(std::size_t first)
{
    const auto start = [first](std::size_t offset) { return BufferOffset(first * sizeof(Shape) + offset); };
    const auto floats = [&](GLuint place, std::size_t offset) {
        glVertexAttribPointer(place, 4, GL_FLOAT, GL_FALSE, sizeof(Shape), start(offset));
    };
    const auto integers = [&](GLuint place, int count, std::size_t offset) {
        glVertexAttribIPointer(place, count, GL_UNSIGNED_INT, sizeof(Shape), start(offset));
    };
    floats(0, offsetof(Shape, turn));
    floats(1, offsetof(Shape, move));
    floats(2, offsetof(Shape, clip));
    floats(3, offsetof(Shape, a));
    floats(4, offsetof(Shape, b));
    integers(5, 4, offsetof(Shape, colours));
    floats(6, offsetof(Shape, c));
    integers(7, 2, offsetof(Shape, shadowColour));
}

void Painter::Append(const Shapes& list, std::size_t matrix)
{
    const std::size_t first = loaded.size();
    loaded.insert(loaded.end(), list.begin(), list.end());
    for (std::size_t i = first; matrix != 0 && i < loaded.size(); ++i) {
        loaded[i].matrix = static_cast<std::uint32_t>(matrix);
    }
}

void Painter::Load()
{
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    // A fresh store each time: the chip may still read the last one.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(loaded.size() * sizeof(Shape)), loaded.data(),
                 GL_STREAM_DRAW);
}

void Painter::Show(std::size_t first, std::size_t last, std::span<const glm::mat4> canvasToPicture)
{
    if (first == last) {
        return;
    }
    glBindVertexArray(arrays);
    glBindBuffer(GL_ARRAY_BUFFER, buffer);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D_ARRAY, glyphs.Texture());
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D_ARRAY, pictures.Texture());
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_CULL_FACE);

    // A call ends only where another picture of its own is needed, and around large boxes.
    while (first < last) {
        const Need need = NeedOf(loaded[first]);
        unsigned texture = 0;
        std::size_t end = first;
        for (; end < last; ++end) {
            const Shape& shape = loaded[end];
            if (NeedOf(shape) != need) {
                break;
            }
            if (shape.texture != 0 && texture != 0 && shape.texture != texture) {
                break;
            }
            texture = shape.texture ? shape.texture : texture;
        }
        const Shader& program = need == Need::All ? *shader : need == Need::Boxes ? *boxShader : *faceShader;
        program.Use();
        glUniformMatrix4fv(program.Uniform("toPicture"), static_cast<GLsizei>(canvasToPicture.size()),
                           GL_FALSE, glm::value_ptr(canvasToPicture.front()));
        if (texture != 0) {
            glActiveTexture(GL_TEXTURE2);
            glBindTexture(GL_TEXTURE_2D, texture);
            glActiveTexture(GL_TEXTURE0);
        }
        ReadFrom(first);
        glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, static_cast<GLsizei>(end - first));
        device.CountDraw();
        first = end;
    }
    glBindVertexArray(0);
    glDisable(GL_BLEND);
}

} // namespace engine::ui
