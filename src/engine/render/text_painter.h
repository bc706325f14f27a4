#pragma once

#include "engine/render/shader.h"
#include "engine/render/world_text.h"

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>

#include <array>
#include <cstdint>
#include <unordered_map>
#include <vector>

namespace engine {

class Camera;
class GraphicsDevice;

/// Draws all texts in the world with one call.
class TextPainter {
public:
    explicit TextPainter(GraphicsDevice& owner);
    ~TextPainter();
    TextPainter(const TextPainter&) = delete;
    TextPainter& operator=(const TextPainter&) = delete;

    void Draw(const Camera& camera);

private:
    /// Where a glyph's picture lies in the page, and around the pen in shares of the font's size.
    struct Glyph {
        glm::vec2 corner{0};
        glm::vec2 size{0};
        glm::vec2 from{0};
        glm::vec2 to{0};
    };
    struct Vertex {
        glm::vec3 place;
        glm::vec2 texture;
        std::array<std::uint8_t, 4> colour;
        float rim;
    };

    const Glyph& FindGlyph(std::uint16_t face, std::uint32_t glyph);
    void Add(const WorldText& text);

    GraphicsDevice& device;
    Shader shader;
    unsigned page = 0;
    glm::ivec2 free{0}; // the next place in the page
    int rowHeight = 0;
    std::unordered_map<std::uint64_t, Glyph> glyphs;
    std::vector<Vertex> vertices;
    unsigned vertexArray = 0;
    unsigned buffer = 0;
};

} // namespace engine
