#include "engine/data/assets.h"
#include "engine/render/image.h"

#include <cstring>

namespace engine {

/// web/pack.py leaves those of the first ten minutes unpacked: behind the head of a PNG come 256 colours, and
/// which of them each pixel has.
Image ReadImage(std::string_view path)
{
    const std::string bytes = ReadAsset(path).value_or("");
    if (!bytes.starts_with("FLAT")) {
        return DecodeImage(bytes);
    }
    const auto number = [&bytes](std::size_t at) {
        std::uint32_t value = 0;
        std::memcpy(&value, &bytes[at], sizeof value);
        return static_cast<int>(__builtin_bswap32(value));
    };
    Image image{number(16), number(20), {}};
    constexpr std::size_t colours = 33;
    constexpr std::size_t pixels = colours + 4 * 256;
    const std::size_t count = bytes.size() - pixels;
    image.pixels.resize(4 * count);
    for (std::size_t i = 0; i < count; ++i) {
        const auto colour = static_cast<unsigned char>(bytes[pixels + i]);
        std::memcpy(&image.pixels[4 * i], &bytes[colours + 4 * std::size_t{colour}], 4);
    }
    return image;
}

} // namespace engine
