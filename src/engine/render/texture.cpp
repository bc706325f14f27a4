/*
 * Loads pictures when they are first needed and uploads them when first bound. Bind compares the
 * context of the last upload with the current one; if they differ, it uploads again, reading the
 * file anew if its pixels were given up. Pictures made from an Image have no file and keep their
 * pixels for that.
 */
#include "engine/render/texture.h"

#include "engine/base/log.h"
#include "engine/data/file.h"
#include "engine/render/device.h"

#include <GLES3/gl3.h>

#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

Texture::Texture(Image picture, Filter wanted) : image(std::move(picture)), filter(wanted)
{
    if (filter == Filter::Smooth) {
        MultiplyByAlpha(image);
    }
}

Texture::~Texture()
{
    // After a change of context the old name may belong to another texture, so it isn't deleted.
    if (name != 0 && context == GraphicsDevice::Context()) {
        glDeleteTextures(1, &name);
    }
}

const Texture& Texture::Get(const std::string& path, Filter filter)
{
    // Only the path is the key: the first call decides the filter. The pointers keep addresses
    // valid while the map grows.
    static std::unordered_map<std::string, std::unique_ptr<Texture>> known;
    std::unique_ptr<Texture>& texture = known[path];
    if (!texture) {
        texture = std::make_unique<Texture>(Image{}, filter);
        texture->file = path;
    }
    return *texture;
}

bool Texture::Read() const
{
    if (!image.pixels.empty()) {
        return true;
    }
    if (!IsWantedAssetHere(file)) {
        return false;
    }
    image = ReadImage(file);
    if (image.IsEmpty()) {
        Log::Error("[Texture] there is no picture {}", file);
        image = {1, 1, {255, 0, 255, 255}};
    }
    if (filter == Filter::Smooth) {
        MultiplyByAlpha(image);
    }
    return true;
}

glm::ivec2 Texture::Size() const
{
    // The width outlives the pixels, so an uploaded picture isn't read again.
    if (image.width == 0) {
        Read();
    }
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
        // `context` stays unchanged here, so the next Bind tries again.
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
    if (!file.empty()) {
        // Assigning a new vector frees the memory, which clear() wouldn't.
        image.pixels = std::vector<std::uint8_t>();
    }
}

} // namespace engine
