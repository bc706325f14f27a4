#pragma once

#include "engine/render/environment.h"
#include "engine/render/model_batches.h"
#include "engine/render/shader.h"
#include "engine/render/shadow_map.h"
#include "engine/render/small_shadows.h"
#include "engine/render/texture.h"

#include <unordered_map>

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

    using Batch = ModelBatches::Batch;
    struct Mesh {
        unsigned vertexArray = 0;
        unsigned vertices = 0;
        unsigned indices = 0;
    };

    const Mesh& MeshOf(const Model& model);
    void Prepare(const Shader& shader, const Camera& camera, const Environment& environment) const;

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
    ModelBatches batches;
};

} // namespace engine
