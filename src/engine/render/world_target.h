#pragma once

#include <glm/vec2.hpp>

namespace engine {

/// Where the world is drawn, with depth and several samples a pixel; they end as a texture.
class WorldTarget {
public:
    explicit WorldTarget(glm::ivec2 size);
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
    unsigned colour = 0;
    unsigned depth = 0;
};

} // namespace engine
