#pragma once

#include "engine/render/shader.h"
#include "engine/spare/bloom_effect.h"

#include <glm/vec2.hpp>

#include <vector>

namespace engine {

/// Draws the bloom over the frame's picture as it is so far.
class BloomPainter {
public:
    BloomPainter();
    ~BloomPainter();
    BloomPainter(const BloomPainter&) = delete;
    BloomPainter& operator=(const BloomPainter&) = delete;

    void Draw(glm::ivec2 size, const BloomEffect& effect);

    /// The sizes of the smaller and smaller pictures that the light is spread in.
    static std::vector<glm::ivec2> StepSizes(glm::ivec2 size, int iterations);

private:
    struct Canvas {
        unsigned texture = 0;
        unsigned target = 0;
        glm::ivec2 size{0};
    };
    Canvas& CanvasFor(std::size_t step, glm::ivec2 size);
    void Spread(const Shader& shader, const Canvas& from, unsigned target, glm::ivec2 size, float reach);

    Shader prefilter;
    Shader box;
    Shader apply;
    unsigned vertexArray = 0;
    std::vector<Canvas> canvases;
};

} // namespace engine
