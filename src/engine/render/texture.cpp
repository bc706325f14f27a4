#include "engine/render/texture.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/render/device.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <memory>
#include <unordered_map>
#include <utility>

namespace engine {

Texture::Texture(Image picture, Filter wanted) : image(std::move(picture)), filter(wanted)
{
    if (filter == Filter::Smooth) {
        MultiplyByAlpha(image);
    }
}

Texture::~Texture()
{
    if (name != 0 && context == GraphicsDevice::Context()) {
        glDeleteTextures(1, &name);
    }
}

const Texture& Texture::Get(const std::string& path, Filter filter)
{
    static std::unordered_map<std::string, std::unique_ptr<Texture>> known;
    std::unique_ptr<Texture>& texture = known[path];
    if (!texture) {
        texture = std::make_unique<Texture>(Image{}, filter);
        texture->unread = path;
    }
    return *texture;
}

bool Texture::Read() const
{
    if (unread.empty()) {
        return true;
    }
    if (!IsWantedAssetHere(unread)) {
        return false;
    }
    image = ReadImage(unread);
    if (image.IsEmpty()) {
        Log::Error("[Texture] there is no picture {}", unread);
        image = {1, 1, {255, 0, 255, 255}};
    }
    if (filter == Filter::Smooth) {
        MultiplyByAlpha(image);
    }
    unread.clear();
    return true;
}

glm::ivec2 Texture::Size() const
{
    Read();
    return {image.width, image.height};
}

void Texture::Bind(unsigned unit) const
{
    glActiveTexture(GL_TEXTURE0 + unit);
    if (context == GraphicsDevice::Context()) {
        glBindTexture(GL_TEXTURE_2D, name);
        return;
    }
    if (!Read()) {
        static const Texture nothing(Image{1, 1, {0, 0, 0, 0}});
        nothing.Bind(unit);
        return;
    }
    context = GraphicsDevice::Context();
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    const bool smooth = filter == Filter::Smooth;
    glTexImage2D(GL_TEXTURE_2D, 0, smooth ? GL_RGBA8 : GL_SRGB8_ALPHA8, image.width, image.height, 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, image.pixels.data());
    if (smooth) {
        glGenerateMipmap(GL_TEXTURE_2D);
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smooth ? GL_LINEAR_MIPMAP_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
}

void Texture::Update(glm::ivec2 corner, const Image& part)
{
    Image multiplied = part;
    MultiplyByAlpha(multiplied);
    const std::size_t row = static_cast<std::size_t>(part.width) * 4;
    for (int y = 0; y < part.height; ++y) {
        const auto from =
            multiplied.pixels.begin() + static_cast<std::ptrdiff_t>(static_cast<std::size_t>(y) * row);
        const std::size_t to =
            (static_cast<std::size_t>(corner.y + y) * static_cast<std::size_t>(image.width) +
             static_cast<std::size_t>(corner.x)) *
            4;
        std::copy_n(from, row, image.pixels.begin() + static_cast<std::ptrdiff_t>(to));
    }
    if (name != 0 && context == GraphicsDevice::Context()) {
        Bind();
        glTexSubImage2D(GL_TEXTURE_2D, 0, corner.x, corner.y, part.width, part.height, GL_RGBA,
                        GL_UNSIGNED_BYTE, multiplied.pixels.data());
        if (filter == Filter::Smooth) {
            glGenerateMipmap(GL_TEXTURE_2D);
        }
    }
}

} // namespace engine
