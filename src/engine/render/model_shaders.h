#pragma once

#include <cstddef>

/// What the graphics chip runs for models: the code for corners, which begins with the inputs, and for
/// pixels.
namespace engine::ModelShaders {

/// That every chip takes in one call.
inline constexpr std::size_t MostInstances = 40;

inline constexpr const char* Inputs = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 texturePlace;
layout(location = 3) in vec4 shade;
uniform vec4 instances[40 * 5]; // MostInstances
uniform mat4 viewProjection;
uniform vec2 fogRange;
out float fog;

vec4 right;
vec4 up;
vec4 ahead;
vec4 tint;
vec4 section;

vec3 Placed()
{
    int first = gl_InstanceID * 5;
    right = instances[first];
    up = instances[first + 1];
    ahead = instances[first + 2];
    tint = instances[first + 3];
    section = instances[first + 4];
    vec4 point = vec4(place, 1.0);
    return vec3(dot(right, point), dot(up, point), dot(ahead, point));
}

void Project(vec3 world)
{
    gl_Position = viewProjection * vec4(world, 1.0);
    fog = (gl_Position.w - fogRange.x) * fogRange.y;
}

vec3 Tinted(vec3 light)
{
    return mix(vec3(dot(light, vec3(0.21, 0.72, 0.07))), light, tint.a) * tint.rgb;
}
)";

// Colours come from the palette in a handful of large flat areas, so everything is worked out at the corners
// and the pixels only have to be filled: a software rasteriser and a phone's chip are equally glad.
inline constexpr const char* Lit = R"(
uniform sampler2D palette;
uniform vec3 keyHeading;
uniform vec3 keyLight;
uniform vec3 rimHeading;
uniform vec3 rimLight;
uniform vec3 fromAbove;
uniform vec3 fromBelow;
uniform vec3 eye;
uniform vec3 fogLight;
uniform mat4 toShadowMap;
#ifdef SMALL
uniform highp sampler2DShadow shadowMap;
out vec3 shown;
#else
out vec3 inShadow;
out vec3 inLight;
out vec3 shadowPlace;
#endif
void main()
{
    vec3 world = Placed();
    Project(world);
    fog *= section.z;
    vec4 colour = textureLod(palette, texturePlace + section.xy, 0.0);
    vec3 facing = normalize(vec3(dot(right.xyz, normal), dot(up.xyz, normal), dot(ahead.xyz, normal)));
    vec3 light = mix(fromBelow, fromAbove, facing.y * 0.5 + 0.5)
        + rimLight * max(0.0, -dot(facing, rimHeading));
    vec3 direct = keyLight * max(0.0, -dot(facing, keyHeading));

    // The palette's alpha tells how matt a colour is; the others mirror the lamp, and more at their edges.
    vec3 look = normalize(world - eye);
    vec3 mirrored = reflect(look, facing);
    float edge = 1.0 + dot(look, facing);
    float gloss = 1.0 - colour.a;
    // Its 20th power, without the logarithm that a power takes.
    float towards = max(0.0, -dot(mirrored, keyHeading));
    float fourth = towards * towards * towards * towards;
    float eighth = fourth * fourth;
    vec3 lamp = keyLight * (0.6 * fourth * eighth * eighth);
    vec3 sky = fromAbove * (edge * edge * (1.2 + mirrored.y));

    // Where more than the open sky's light was baked in, a lamp is near: that part is warm, whatever the sky.
    vec3 all = shade.rgb * shade.rgb * 4.0;
    vec3 baked = mix(min(all, 1.0), all, shade.a);
    light += (all - baked) * vec3(0.8, 0.5, 0.22);
    vec3 tone = Tinted(mix(colour.rgb * light + gloss * sky, colour.rgb, shade.a) * baked);
    vec3 keyTone = Tinted((colour.rgb * direct + gloss * lamp) * baked * (1.0 - shade.a));
    float haze = clamp(fog, 0.0, 1.0);
    // A little off the surface, so that it doesn't shade itself.
    vec3 place = (toShadowMap * vec4(world + facing * 0.09, 1.0)).xyz * 0.5 + 0.5;
    place.z -= section.w;
#ifdef SMALL
    shown = Shown(mix(tone + keyTone * textureLod(shadowMap, place, 0.0), fogLight, haze));
#else
    inShadow = Shown(mix(tone, fogLight, haze));
    inLight = Shown(mix(tone + keyTone, fogLight, haze));
    shadowPlace = place;
#endif
})";

// One smooth look at the shadow map is enough; small things take theirs at the corners, too. What lies beyond
// the shadows needs none.
inline constexpr const char* LitPixels = R"(
out mediump vec4 result;
#if defined(SMALL)
in mediump vec3 shown;
void main()
{
    result = vec4(shown, 1.0);
}
#elif defined(DISTANT)
in mediump vec3 inLight;
void main()
{
    result = vec4(inLight, 1.0);
}
#else
in mediump vec3 inShadow;
in mediump vec3 inLight;
in vec3 shadowPlace;
uniform mediump sampler2DShadow shadowMap;

void main()
{
    result = vec4(mix(inShadow, inLight, textureLod(shadowMap, shadowPlace, 0.0)), 1.0);
}
#endif
)";

// Light that is only added: it must fade in the fog, not take its colour. Between the corners it falls off
// evenly to the eye, so that no rim shows.
inline constexpr const char* Soft = R"(
uniform sampler2D palette;
out vec3 glow;
void main()
{
    Project(Placed());
    vec3 colour = textureLod(palette, texturePlace + section.xy, 0.0).rgb;
    glow = Shown(Tinted(colour * shade.rgb * shade.rgb * 4.0)) * (1.0 - clamp(fog * section.z, 0.0, 1.0));
})";

inline constexpr const char* SoftPixels = R"(
in vec3 glow;
out vec4 result;
void main()
{
    result = vec4(glow, 0.0);
})";

inline constexpr const char* Plain = R"(
out vec2 at;
out vec3 filter_;
void main()
{
    Project(Placed());
    at = texturePlace * section.zw + section.xy;
    filter_ = Tinted(vec3(1.0));
})";

inline constexpr const char* PlainPixels = R"(
in vec2 at;
in vec3 filter_;
in float fog;
uniform sampler2D picture;
out vec4 result;
void main()
{
    result = vec4(texture(picture, at).rgb * filter_, 1.0);
})";

inline constexpr const char* Caster = R"(
void main()
{
    Project(Placed());
})";

inline constexpr const char* CasterPixels = R"(
void main()
{
})";

} // namespace engine::ModelShaders
