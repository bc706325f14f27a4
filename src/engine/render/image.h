#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>
#include <vector>

namespace engine {

/// Pixels of red, green, blue and alpha, one byte each, the top row first. Colours are straight, not
/// multiplied by their alpha.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;

    bool IsEmpty() const { return pixels.empty(); }
    const std::uint8_t* At(int x, int y) const
    {
        return &pixels[(static_cast<std::size_t>(y) * static_cast<std::size_t>(width) +
                        static_cast<std::size_t>(x)) *
                       4];
    }
};

/// Reads PNG or JPEG from memory; an empty image when the bytes are neither.
Image DecodeImage(std::string_view bytes);
/// The same of an asset.
Image ReadImage(std::string_view path);

/// Makes the colours as the graphics chip mixes them.
void MultiplyByAlpha(Image& image);

/// Throws std::system_error when the file can't be written.
void SavePng(const Image& image, const std::filesystem::path& path);

} // namespace engine
