/*
 * Packs pictures into the layers of one OpenGL array texture, row by row on shelves. Add reserves
 * a cell, surrounds the picture with a margin, uploads it and computes the smaller levels itself.
 * Reserve looks for a shelf of suitable height and otherwise opens one, on a new page if need be.
 * A new page replaces the texture, so Texture has to be asked again after Add, and the calls need
 * a current GL context.
 */
#include "engine/ui/atlas.h"

#include <GLES3/gl3.h>

#include <algorithm>

namespace engine::ui {

// Starting at the lower end makes the page look full, so the first picture creates the first page.
Atlas::Atlas(int size, int channelCount, int levelCount)
    : pageSize(size), channels(channelCount), levels(levelCount), nextY(size)
{
}

Atlas::~Atlas()
{
    glDeleteTextures(1, &texture);
}

void Atlas::AddPage()
{
    const GLenum format = channels == 1 ? GL_R8 : GL_RGBA8;
    unsigned grown = 0;
    glGenTextures(1, &grown);
    glBindTexture(GL_TEXTURE_2D_ARRAY, grown);
    // This storage can't grow later, so a larger array is made and the old pages are copied into
    // it.
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, levels, format, pageSize, pageSize, pages + 1);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (texture != 0) {
        GLint target = 0;
        glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &target);
        unsigned reading = 0;
        glGenFramebuffers(1, &reading);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, reading);
        for (int page = 0; page < pages; ++page) {
            for (int level = 0; level < levels; ++level) {
                // The old layer is read through the framebuffer and written to `grown`, which is
                // still bound.
                glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, texture, level, page);
                glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, page, 0, 0, pageSize >> level,
                                    pageSize >> level);
            }
        }
        glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(target));
        glDeleteFramebuffers(1, &reading);
        glDeleteTextures(1, &texture);
    }
    texture = grown;
    ++pages;
    nextY = 0;
}

Atlas::Place Atlas::Reserve(int width, int height)
{
    const auto fits = [&](const Shelf& shelf) {
        // A shelf may be somewhat too high but not wastefully so: a height of 40 accepts shelves
        // from 40 to 58.
        return shelf.height >= height && shelf.height <= height + height / 4 + 8 &&
               shelf.used + width <= pageSize;
    };
    auto shelf = std::ranges::find_if(shelves, fits);
    if (shelf == shelves.end()) {
        if (nextY + height > pageSize) {
            AddPage();
        }
        shelves.push_back({pages - 1, nextY, height, 0});
        nextY += height;
        shelf = shelves.end() - 1;
    }
    const Place place{shelf->page, shelf->used, shelf->y, width, height};
    shelf->used += width;
    return place;
}

Atlas::Place Atlas::Add(int width, int height, const std::uint8_t* pixels)
{
    // Every picture begins and ends on a whole pixel of the smallest level, with a margin of its own edge
    // around it: so neighbours never shine through.
    const int step = 1 << (levels - 1);
    // With four levels `step` is 8, and a length of 30 becomes 48: 8 in front, 30 for the picture
    // and 10 behind.
    const auto whole = [&](int length) { return (length + 2 * step + step - 1) / step * step; };
    const Place cell = Reserve(whole(width), whole(height));
    const auto size = static_cast<std::size_t>(channels);

    std::vector<std::uint8_t> level(static_cast<std::size_t>(cell.width) *
                                    static_cast<std::size_t>(cell.height) * size);
    std::uint8_t* to = level.data();
    for (int y = 0; y < cell.height; ++y) {
        // Clamping repeats the first row above the picture and the last one below it.
        const std::uint8_t* row = pixels + static_cast<std::size_t>(std::clamp(y - step, 0, height - 1)) *
                                               static_cast<std::size_t>(width) * size;
        const std::size_t length = static_cast<std::size_t>(width) * size;
        const auto addMargin = [&](const std::uint8_t* pixel, int count) {
            for (int x = 0; x < count; ++x) {
                to = std::copy_n(pixel, size, to);
            }
        };
        addMargin(row, step);
        to = std::copy_n(row, length, to);
        addMargin(row + length - size, cell.width - step - width);
    }
    // Only now, as Reserve may have replaced the texture.
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    // Rows lie without padding, and with one channel their length needn't be a multiple of four.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    int levelWidth = cell.width;
    int levelHeight = cell.height;
    for (int i = 0; i < levels; ++i) {
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, i, cell.x >> i, cell.y >> i, cell.page, levelWidth, levelHeight,
                        1, channels == 1 ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, level.data());
        const std::size_t stride = static_cast<std::size_t>(levelWidth) * size;
        levelWidth /= 2;
        levelHeight /= 2;
        // Halving in place works because writing never overtakes reading. Each value is the
        // rounded mean of four neighbours: 1, 2, 2 and 2 give (7 + 2) / 4 = 2.
        std::uint8_t* half = level.data();
        for (std::size_t y = 0; y < static_cast<std::size_t>(levelHeight); ++y) {
            const std::uint8_t* from = level.data() + 2 * y * stride;
            for (int x = 0; x < levelWidth; ++x, from += size) {
                for (std::size_t channel = 0; channel < size; ++channel, ++from) {
                    *half++ = static_cast<std::uint8_t>(
                        (from[0] + from[size] + from[stride] + from[stride + size] + 2) / 4);
                }
            }
        }
    }
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    // The place leaves out the margin.
    return {cell.page, cell.x + step, cell.y + step, width, height};
}

} // namespace engine::ui
