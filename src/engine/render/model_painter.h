#pragma once

#include "engine/render/environment.h"
#include "engine/render/model_renderer.h"
#include "engine/render/shader.h"
#include "engine/render/shadow_map.h"
#include "engine/render/small_shadows.h"
#include "engine/render/texture.h"

#include <glm/mat4x4.hpp>

#include <array>
#include <unordered_map>
#include <vector>

namespace engine {

class Camera;
class GraphicsDevice;

/// Draws all models that a camera sees: each part of a model once, however often that model stands there.
class ModelPainter {
public:
    explicit ModelPainter(GraphicsDevice& owner);
    ~ModelPainter();

    void Draw(const Camera& camera, const Environment& environment);
    /// The soft lights around lamps, after everything that they shine on; the sky is part of that.
    void DrawLights(const Camera& camera, const Environment& environment);

private:
    enum class Pass { Shadows, Small, Large, Distant, Screens, Lights };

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
    struct Mesh {
        unsigned vertexArray = 0;
        unsigned vertices = 0;
        unsigned indices = 0;
    };

    /// Where a frame's parts must lie to be of any use to it.
    struct View;
    void Collect(const ModelRenderer& renderer, const View& view, bool unseen);
    Batch& BatchOf(const Batch& alike);
    const Mesh& MeshOf(const Model& model);
    void Prepare(const Shader& shader, const Camera& camera, const Environment& environment) const;

    void Sort();
    static bool Takes(Pass pass, const Batch& batch);
    void DrawBatches(Pass pass, const Shader& shader);

    GraphicsDevice& device;
    Shader lit;
    Shader litSmall; // many small triangles: each pixel costs several times, so it does less
    Shader litDistant;
    Shader plain;
    Shader soft;
    Shader caster;
    ShadowMap shadows;
    SmallShadows smallShadows;
    const Texture& palette;
    std::unordered_map<const Model*, Mesh> meshes;
    std::unordered_map<std::uint64_t, std::size_t> places; // of the batches, by part and picture
    std::vector<Batch> batches;
    std::vector<const Batch*> nearestFirst;
    std::vector<const ModelRenderer*> casters;
};

} // namespace engine
