/*
 * Holds one colour in three forms: packed hex or text coming in, floats from 0 to 1 in between,
 * and either the same sRGB values or linear light going out to glm.
 */
#pragma once

#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <charconv>
#include <cmath>
#include <cstdint>
#include <string_view>

namespace engine {

/// A colour as people and pictures write it (sRGB), straight alpha.
struct Colour {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    /// Colour::Hex(0xFF8A3D), and with alpha Colour::Hex(0xFF8A3D, 0.5f).
    static constexpr Colour Hex(std::uint32_t rgb, float alpha = 1)
    {
        return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
                static_cast<float>(rgb & 255) / 255, alpha};
    }

    constexpr glm::vec4 Rgba() const { return {r, g, b, a}; }
    /// Amounts of light.
    glm::vec3 Light() const
    {
        // The sRGB curve, straight near black and a power above; a shown 0.5 is about 0.21 of the
        // light.
        const auto light = [](float shown) {
            return shown < .04045f ? shown / 12.92f : std::pow((shown + .055f) / 1.055f, 2.4f);
        };
        return {light(r), light(g), light(b)};
    }

    friend constexpr bool operator==(const Colour&, const Colour&) = default;
};

/// "#RRGGBB" or "#RRGGBBAA".
inline bool ParseText(std::string_view text, Colour& value)
{
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) {
        return false;
    }
    std::uint32_t code = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), code, 16);
    // Stopping early means a character that isn't a hex digit; `value` stays untouched then.
    if (error != std::errc{} || end != text.data() + text.size()) {
        return false;
    }
    const bool hasAlpha = text.size() == 9;
    // "#FF8A3D80" splits into the colour 0xFF8A3D and the alpha 0x80, 128 / 255 or about 0.5.
    value = Colour::Hex(hasAlpha ? code >> 8 : code, hasAlpha ? static_cast<float>(code & 255) / 255 : 1.0f);
    return true;
}

} // namespace engine
