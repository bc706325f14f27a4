#pragma once

#include "engine/base/colour.h"

namespace foundation {

namespace ColorPresets {

using engine::Colour;

inline constexpr Colour Red = Colour::Hex(0xFF0000);
inline constexpr Colour Green = Colour::Hex(0x00FF00);
inline constexpr Colour Blue = Colour::Hex(0x0000FF);
inline constexpr Colour White = Colour::Hex(0xFFFFFF);
inline constexpr Colour Black = Colour::Hex(0x000000);
inline constexpr Colour Yellow = Colour::Hex(0xFFEB04);
inline constexpr Colour Cyan = Colour::Hex(0x00FFFF);
inline constexpr Colour Magenta = Colour::Hex(0xFF00FF);
inline constexpr Colour Gray{0.5f, 0.5f, 0.5f, 1};
inline constexpr Colour Grey = Gray;
inline constexpr Colour Clear{0, 0, 0, 0};
inline constexpr Colour Tan = Colour::Hex(0xD2B48C);
inline constexpr Colour Lime = Colour::Hex(0xBFFF00);
inline constexpr Colour Salmon = Colour::Hex(0xFA8072);
inline constexpr Colour Periwinkle = Colour::Hex(0xCCCCFF);
inline constexpr Colour Guacamole = Colour::Hex(0x797B3A);
inline constexpr Colour Gold = Colour::Hex(0xFFD700);
inline constexpr Colour ForestGreen = Colour::Hex(0x228B22);
inline constexpr Colour Indigo = Colour::Hex(0x4B0082);
inline constexpr Colour DeepPink = Colour::Hex(0xFF1493);
inline constexpr Colour AquaMarine = Colour::Hex(0x7FFFD4);
inline constexpr Colour Orange = Colour::Hex(0xFFA500);
inline constexpr Colour Maroon = Colour::Hex(0x800000);
inline constexpr Colour SaddleBrown = Colour::Hex(0x8B4513);
inline constexpr Colour MintGreen = Colour::Hex(0x98FF98);
inline constexpr Colour DarkGray = Colour::Hex(0x5A5A5A);

} // namespace ColorPresets

namespace ColorUtils {

/// Brightens one value by another, never beyond full light.
constexpr float Screen(float a, float b)
{
    return 1 - (1 - a) * (1 - b);
}
constexpr engine::Colour Screen(const engine::Colour& a, const engine::Colour& b)
{
    return {Screen(a.r, b.r), Screen(a.g, b.g), Screen(a.b, b.b), Screen(a.a, b.a)};
}

} // namespace ColorUtils

} // namespace foundation
