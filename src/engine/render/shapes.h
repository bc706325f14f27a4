#pragma once

#include "engine/render/model.h"

#include <array>

namespace engine {

/// A model's triangles in several finenesses: where a bevel is thinner than a pixel, nobody sees it, but it
/// costs as much as a wall.
class Shapes {
public:
    /// Corners closer together than this are one.
    static constexpr std::array Reaches{0.0f, .04f, .06f, .12f, .24f};
    using Levels = std::array<Model::Section, Reaches.size()>;

    explicit Shapes(const Model& model);

    /// The coarsest level that changes nothing wider than this.
    static std::size_t LevelFor(float width);

    std::vector<Model::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Levels> parts;

private:
    Model::Section Coarsen(Model::Section fine, float reach);
};

} // namespace engine
