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

private:
    /// False while there is nothing to read yet.
    bool Read() const;

    std::string file;    ///< of a picture of the game: read again if the chip has lost it
    mutable Image image; ///< without pixels while only the chip has them
    Filter filter;
    mutable unsigned name = 0;
    mutable std::uint32_t context = 0;
};

} // namespace engine
