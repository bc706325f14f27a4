#pragma once

#include "engine/base/colour.h"
#include "engine/render/shader.h"

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>

#include <array>
#include <cstdint>
#include <vector>

namespace engine {

class GraphicsDevice;
class Texture;

/// Draws pictures that let something shine through: sprites, shadows, particles. One call for each picture.
class QuadPainter {
public:
    explicit QuadPainter(GraphicsDevice& owner);
    ~QuadPainter();

    /// `right` and `up` reach from the middle to the edges. Those with the higher order are drawn later.
    void Add(const Texture& picture, int order, const glm::vec3& middle, const glm::vec3& right,
             const glm::vec3& up, const Colour& tint, bool additive);
    /// Draws what was added since the last call.
    void Draw(const glm::mat4& viewProjection);

private:
    struct Vertex {
        glm::vec3 place;
        glm::vec2 texture;
        std::array<std::uint8_t, 4> colour;
    };
    /// Everything that one call draws.
    struct Group {
        int order;
        const Texture* picture;
        std::vector<Vertex> vertices;
    };

    GraphicsDevice& device;
    Shader shader;
    std::vector<Group> groups; // by their order, and then as they first came
    std::vector<Vertex> vertices;
    std::size_t indexedQuads = 0;
    unsigned vertexArray = 0;
    unsigned vertexBuffer = 0;
    unsigned indexBuffer = 0;
};

} // namespace engine
