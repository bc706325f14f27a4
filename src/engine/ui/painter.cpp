#include "engine/ui/painter.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/render/buffer_offset.h"
#include "engine/render/device.h"
#include "engine/render/image.h"
#include "engine/render/shader.h"

#include <GLES3/gl3.h>
#include <glm/gtc/type_ptr.hpp>

#include <chrono>
#include <cstddef>

namespace engine::ui {

namespace {

constexpr float BoxKind = 0;
constexpr float PictureKind = 1;
constexpr float LoosePictureKind = 2;
constexpr float GlyphKind = 3;

/// Every shape is a quad. Lengths are units of the element, y upwards.
constexpr std::string_view VertexCode = R"(
layout(location = 0) in vec4 turn;
layout(location = 1) in vec4 place;   // move, size
layout(location = 2) in vec4 clipIn;
layout(location = 3) in vec4 aIn;     // box: shadow's offset, blur and spread, pressed; else: place in the texture
layout(location = 4) in vec4 bIn;     // box: radius, border, lip, highlight; glyph: outline, shadow, reach; picture: radius, way to fill, grey
layout(location = 5) in uvec4 coloursIn;
layout(location = 6) in vec4 cIn;     // kind, page, alpha, fill
layout(location = 7) in uvec2 shadowIn; // colour, matrix
uniform mat4 toPicture[32]; // Painter::MostMatrices
out vec2 point;      // from the shape's lower left corner
out vec2 onCanvas;
flat out vec2 size;
flat out vec4 clip;
flat out vec4 a;
flat out vec4 b;
flat out vec4 c;
flat out vec4 top;
flat out vec4 bottom;
flat out vec4 edge;
flat out vec4 lip;
flat out vec4 shadow;

vec4 Colour(uint code)
{
    vec4 colour = vec4(code & 255u, code >> 8 & 255u, code >> 16 & 255u, code >> 24) / 255.0;
    return vec4(colour.rgb * colour.a, colour.a);
}

void main()
{
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    vec2 margin = vec2(1.0);
    vec2 sink = vec2(0.0);
    if (cIn.x == 0.0) {
        margin += (shadowIn.x >> 24) == 0u ? 0.0 : aIn.y * 1.25 + aIn.z;
        sink.y = (shadowIn.x >> 24) == 0u ? 0.0 : aIn.x;
    } else if (cIn.x == 3.0) {
        margin = vec2(0.0);
        sink.y = bIn.y;
    }
    vec2 low = -margin - sink;
    vec2 high = place.zw + margin;
    if (turn.y == 0.0 && turn.z == 0.0 && turn.x > 0.0 && turn.w > 0.0) {
        // No pixel is worked out beyond the clip.
        vec2 scale = vec2(turn.x, turn.w);
        low = max(low, (clipIn.xy - place.xy) / scale);
        high = max(min(high, (clipIn.zw - place.xy) / scale), low);
    }
    point = mix(low, high, corner);
    size = place.zw;
    onCanvas = mat2(turn.xy, turn.zw) * point + place.xy;
    clip = clipIn;
    a = aIn;
    b = bIn;
    c = cIn;
    top = Colour(coloursIn.x);
    bottom = Colour(coloursIn.y);
    edge = Colour(coloursIn.z);
    lip = Colour(coloursIn.w);
    shadow = Colour(shadowIn.x);
    gl_Position = toPicture[shadowIn.y] * vec4(onCanvas, 0.0, 1.0);
}
)";

constexpr std::string_view FragmentCode = R"(
in vec2 point;
in vec2 onCanvas;
flat in vec2 size;
flat in vec4 clip;
flat in vec4 a;
flat in vec4 b;
flat in vec4 c;
flat in vec4 top;
flat in vec4 bottom;
flat in vec4 edge;
flat in vec4 lip;
flat in vec4 shadow;
#ifndef ONLY_BOXES
uniform mediump sampler2DArray pictures;
uniform mediump sampler2DArray glyphs;
uniform mediump sampler2D loose;
#endif
out vec4 colour;

float Outside(vec2 at, vec2 halfSize, float radius)
{
    vec2 corner = abs(at) - halfSize + radius;
    return length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - radius;
}

/// The share of a turn, clockwise from the top.
float Turn(vec2 at)
{
    return fract(atan(at.x, at.y) / 6.2831853);
}

vec4 Box(float pixel)
{
    vec2 halfSize = size * 0.5;
    vec2 at = point - halfSize;
#ifdef ONLY_FACES
    vec4 face = mix(bottom, top, clamp(at.y / halfSize.y * 0.5 + 0.5, 0.0, 1.0));
    return face * clamp(0.5 - Outside(at, halfSize, 0.0) / pixel, 0.0, 1.0);
#else
    float radius = min(b.x, min(halfSize.x, halfSize.y));
    float cover = clamp(0.5 - Outside(at, halfSize, radius) / pixel, 0.0, 1.0);

    vec2 inner = halfSize - b.y;
    float innerRadius = max(radius - b.y, 0.0);
    vec2 faceHalf = inner - vec2(0.0, b.z * 0.5);
    vec2 onFace = at - vec2(0.0, b.z * 0.5 - a.w);
    float faceRadius = min(innerRadius, min(faceHalf.x, faceHalf.y));
    float face = clamp(0.5 - Outside(onFace, faceHalf, faceRadius) / pixel, 0.0, 1.0);
    vec4 filled = c.w < 0.0 ? mix(bottom, top, clamp(onFace.y / faceHalf.y * 0.5 + 0.5, 0.0, 1.0))
                            : (Turn(at) < c.w ? top : bottom);
    vec4 body = b.z > 0.0 ? mix(lip, filled, face) : filled;
    if (b.w > 0.0) {
        float below = Outside(onFace + vec2(0.0, 4.0), faceHalf, faceRadius);
        float rim = face * (1.0 - clamp(0.5 - below / pixel, 0.0, 1.0));
        body += (vec4(1.0) - body) * (rim * b.w) * body.a;
    }
    if (b.y > 0.0) {
        float within = clamp(0.5 - Outside(at, inner, innerRadius) / pixel, 0.0, 1.0);
        body = mix(edge, body, within);
    }
    body *= cover;
    if (shadow.a > 0.0) {
        float away = Outside(at + vec2(0.0, a.x), halfSize + a.z, radius + a.z);
        float soft = max(a.y * 0.5, pixel * 0.5);
        body += shadow * ((1.0 - cover) / (1.0 + exp(1.702 * away / soft)));
    }
    return body;
#endif
}

#ifndef ONLY_BOXES
vec4 PictureColour()
{
    vec2 share = clamp(point / size, 0.0, 1.0);
    vec2 at = mix(a.xw, a.zy, share);
    vec4 seen = c.x == 1.0 ? texture(pictures, vec3(at, c.y)) : texture(loose, at);
    if (b.z > 0.0) {
        seen.rgb = vec3(dot(seen.rgb, vec3(0.3, 0.59, 0.11)));
    }
    return seen * top;
}

float PictureCover(float pixel)
{
    vec2 halfSize = size * 0.5;
    vec2 at = point - halfSize;
    float cover = clamp(0.5 - Outside(at, halfSize, min(b.x, min(halfSize.x, halfSize.y))) / pixel, 0.0, 1.0);
    if (b.y == 1.0) {
        cover *= clamp(0.5 + (size.x * c.w - point.x) / pixel, 0.0, 1.0);
    } else if (b.y == 2.0) {
        cover *= clamp(0.5 + (size.y * c.w - point.y) / pixel, 0.0, 1.0);
    } else if (b.y == 3.0) {
        cover *= Turn(at) < c.w ? 1.0 : 0.0;
    }
    return cover;
}

/// How far a point is from the glyph's outline; far away outside the glyph's picture.
float GlyphDistance(vec2 at)
{
    vec2 share = at / size;
    vec2 inside = clamp(share, 0.0, 1.0);
    float value = texture(glyphs, vec3(mix(a.xw, a.zy, inside), c.y)).r;
    return (0.50196 - value) * 1.99219 * b.z + (inside == share ? 0.0 : b.z);
}

#endif

void main()
{
    // Units to a pixel, taken in every shape before the paths part.
    float pixel = length(vec2(dFdx(point.x), dFdy(point.x)));
    vec2 within = min(onCanvas - clip.xy, clip.zw - onCanvas);
    if (min(within.x, within.y) < 0.0) {
        discard;
    }
#ifdef ONLY_BOXES
    colour = Box(pixel);
#else
    if (c.x == 0.0) {
        colour = Box(pixel);
    } else if (c.x == 3.0) {
        // No outline is wider than the glyph's picture tells: all around would count as part of it.
        float away = GlyphDistance(point) - min(b.x, b.z - 0.6 * pixel);
        if (b.y > 0.0) {
            away = min(away, GlyphDistance(point + vec2(0.0, b.y)));
        }
        colour = top * clamp(0.5 - away / pixel, 0.0, 1.0);
    } else {
        colour = PictureColour() * PictureCover(pixel);
    }
#endif
    colour *= c.z;
}
)";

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

std::uint32_t Pack(const Colour& colour)
{
    const auto byte = [](float value) {
        return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
    };
    return byte(colour.r) | byte(colour.g) << 8 | byte(colour.b) << 16 | byte(colour.a) << 24;
}

std::string FileOf(const std::string& picture)
{
    return "pictures/" + picture + ".png";
}

} // namespace

Painter::Painter(GraphicsDevice& drawnOn)
    : device(drawnOn),
      shader(std::make_unique<Shader>("ui", VertexCode, FragmentCode,
                                      std::vector{"pictures", "glyphs", "loose"})),
      boxShader(std::make_unique<Shader>("ui boxes", VertexCode,
                                         "#define ONLY_BOXES\n" + std::string(FragmentCode))),
      faceShader(std::make_unique<Shader>(
          "ui faces", VertexCode, "#define ONLY_BOXES\n#define ONLY_FACES\n" + std::string(FragmentCode))),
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
    return Find(knownPictures, name, [&] { return Fetch(name); });
}

Painter::PictureInfo Painter::Fetch(const std::string& name)
{
    PictureInfo info;
    const auto bytes = ReadAsset(FileOf(name));
    Image image = DecodeImage(bytes.value_or(""));
    if (image.IsEmpty()) {
        Log::Error("[Interface] There is no picture {}", name);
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
