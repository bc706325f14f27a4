#include "engine/render/image.h"

#include "engine/data/file.h"

#include <stb_image.h>
#include <stb_image_write.h>

#include <cstdint>
#include <cstring>
#include <memory>
#include <string>

namespace engine {

Image DecodeImage(std::string_view bytes)
{
    // A picture may come from outside: the size is checked before anything is unpacked.
    constexpr int longestSide = 8192;
    const auto* data = reinterpret_cast<const stbi_uc*>(bytes.data());
    const int length = static_cast<int>(bytes.size());
    Image image;
    int channels = 0;
    if (!stbi_info_from_memory(data, length, &image.width, &image.height, &channels) ||
        image.width > longestSide || image.height > longestSide) {
        return {};
    }
    const std::unique_ptr<stbi_uc, void (*)(void*)> pixels(
        stbi_load_from_memory(data, length, &image.width, &image.height, &channels, 4), stbi_image_free);
    if (!pixels) {
        return {};
    }
    const std::size_t count =
        static_cast<std::size_t>(image.width) * static_cast<std::size_t>(image.height) * 4;
    image.pixels.assign(pixels.get(), pixels.get() + count);
    return image;
}

void MultiplyByAlpha(Image& image)
{
    for (std::size_t i = 0; i < image.pixels.size(); i += 4) {
        std::uint32_t pixel = 0; // two colours at a time: pictures are read while somebody waits
        std::memcpy(&pixel, &image.pixels[i], sizeof pixel);
        const std::uint32_t alpha = pixel >> 24;
        if (alpha == 255) {
            continue;
        }
        const auto by255 = [](std::uint32_t product) {
            return ((product + ((product >> 8) & 0xFF00FF)) >> 8) & 0xFF00FF;
        };
        const std::uint32_t redAndBlue = by255((pixel & 0xFF00FF) * alpha + 0x800080);
        const std::uint32_t green = by255((pixel >> 8 & 0xFF) * alpha + 0x80);
        pixel = alpha << 24 | green << 8 | redAndBlue;
        std::memcpy(&image.pixels[i], &pixel, sizeof pixel);
    }
}

void SavePng(const Image& image, const std::filesystem::path& path)
{
    std::string file;
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(data), static_cast<std::size_t>(size));
    };
    stbi_write_png_to_func(append, &file, image.width, image.height, 4, image.pixels.data(), image.width * 4);
    WriteFile(path, file);
}

} // namespace engine
