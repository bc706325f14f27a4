#include "engine/render/image.h"

#include "engine/data/file.h"

#include <stb_image.h>
#include <stb_image_write.h>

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
        const unsigned alpha = image.pixels[i + 3];
        if (alpha == 255) {
            continue;
        }
        for (std::size_t channel = i; channel < i + 3; ++channel) {
            const unsigned product = image.pixels[channel] * alpha + 128;
            image.pixels[channel] = static_cast<std::uint8_t>((product + (product >> 8)) >> 8); // by 255
        }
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
