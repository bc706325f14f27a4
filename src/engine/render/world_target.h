#pragma once

#include <glm/vec2.hpp>

namespace engine {

/// Phones' chips can put the samples of a pixel together before anything is written to memory. These are the
/// driver's functions for it: they take the places of glFramebufferTexture2D and glRenderbufferStorage.
struct SmoothingInChip {
    void (*attachTexture)(unsigned target, unsigned attachment, unsigned kind, unsigned texture, int level,
                          int samples) = nullptr;
    void (*storeDepth)(unsigned target, int samples, unsigned format, int width, int height) = nullptr;

    /// Null where the driver has none.
    static SmoothingInChip Offered();
};

/// Where the world is drawn, with depth and several samples a pixel; they end as a texture.
class WorldTarget {
public:
    explicit WorldTarget(glm::ivec2 size, SmoothingInChip chip = SmoothingInChip::Offered());
    ~WorldTarget();
    WorldTarget(const WorldTarget&) = delete;
    WorldTarget& operator=(const WorldTarget&) = delete;

    glm::ivec2 Size() const { return size; }
    void Bind() const;
    /// Makes the texture of what has been drawn.
    void Finish() const;
    unsigned Texture() const { return texture; }
    /// Draws into that texture, pixel by pixel.
    unsigned Flat() const { return flat; }

private:
    glm::ivec2 size;
    unsigned texture = 0;
    unsigned flat = 0;
    unsigned target = 0;
    unsigned colour = 0; ///< all samples; 0 where the chip keeps them
    unsigned depth = 0;
};

} // namespace engine
