#pragma once

#include <string_view>

/// What the graphics chip runs for the painter's shapes.
namespace engine::ui::ShapeShader {

/// Every shape is a quad. Lengths are units of the element, y upwards.
inline constexpr std::string_view Corners = R"(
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

/// `ONLY_BOXES` and `ONLY_FACES` leave out what those don't need.
inline constexpr std::string_view Pixels = R"(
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

} // namespace engine::ui::ShapeShader
