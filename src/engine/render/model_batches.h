#pragma once

#include "engine/render/model_renderer.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <array>
#include <cstddef>
#include <cstdint>
#include <unordered_map>
#include <vector>

namespace engine {

class Camera;
class Environment;
class ShadowMap;
class SmallShadows;

/// The parts of models that a frame needs, put together by what one call can draw.
class ModelBatches {
public:
    struct Instance {
        std::array<glm::vec4, 3> place; // the rows of the matrix
        glm::vec4 tint;                 // amounts of light, then the saturation
        glm::vec4 texture; // offset and scale; for the palette the look's row and the share of fog
    };
    /// Everything that one call draws.
    struct Batch {
        const Model* model;
        const Model::Part* part;
        const Texture* picture;
        bool mirrored;
        bool casts;   // a shadow of its own, not with all the small ones
        bool distant; // no shadow reaches it
        std::vector<Instance> instances;
        std::size_t seen = 0; // the first ones; the others only cast shadows into the picture
        float distance = 0;   // of the nearest instance
        float pixel = 0;      // its size there, in the part's own units
    };

    /// The shadows of small things go to those alone.
    void Gather(const Camera& camera, const Environment& environment, const ShadowMap& shadows,
                SmallShadows& smallShadows, const glm::ivec2& picture);
    /// The last ones gathered. What is behind something else then needn't be filled.
    const std::vector<const Batch*>& NearestFirst() const { return nearestFirst; }

private:
    /// Where a frame's parts must lie to be of any use to it.
    struct View;
    void Collect(const ModelRenderer& renderer, const View& view, bool unseen, SmallShadows& smallShadows);
    Batch& BatchOf(const Batch& alike);
    void Sort();

    std::unordered_map<std::uint64_t, std::size_t> places; // of the batches, by part and picture
    std::vector<Batch> batches;
    std::vector<const Batch*> nearestFirst;
    std::vector<const ModelRenderer*> casters;
};

} // namespace engine
