#pragma once

#include "engine/render/image.h"

#include <glm/vec2.hpp>

#include <cstdint>
#include <string>

namespace engine {

/// A picture on the graphics chip, uploaded when it is first drawn. Its colours are multiplied by their
/// alpha, so blend with (ONE, ONE_MINUS_SRC_ALPHA); a colour with alpha 0 then adds light.
class Texture {
public:
    enum class Filter {
        Smooth,
        Colours, ///< single pixels that are read as amounts of light, with an alpha of their own meaning
    };

    explicit Texture(Image picture, Filter filter = Filter::Smooth);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    /// A picture of the game by its path below assets/, e.g. "pictures/coin.png"; read once, when it is first
    /// drawn or measured. A missing one is logged and shows as magenta, one that is still on its way to the
    /// player as nothing.
    static const Texture& Get(const std::string& path, Filter filter = Filter::Smooth);

    void Bind(unsigned unit = 0) const;
    glm::ivec2 Size() const;
    /// Replaces the pixels of a part, for pictures that are put together while the game runs.
    void Update(glm::ivec2 corner, const Image& part);

private:
    /// False while there is nothing to read yet.
    bool Read() const;

    mutable std::string unread; ///< path of what is still to come
    mutable Image image;
    Filter filter;
    mutable unsigned name = 0;
    mutable std::uint32_t context = 0;
};

} // namespace engine
