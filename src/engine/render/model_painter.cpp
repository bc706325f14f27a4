#include "engine/render/model_painter.h"

#include "engine/data/file.h"
#include "engine/render/camera.h"
#include "engine/render/device.h"
#include "engine/render/frustum.h"
#include "engine/render/palette.h"
#include "engine/render/render_list.h"
#include "engine/scene/object.h"

#include <GLES3/gl3.h>
#include <glm/geometric.hpp>
#include <glm/gtc/type_ptr.hpp>
#include <glm/matrix.hpp>

#include <algorithm>

namespace engine {

namespace {

constexpr const char* inputs = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 texturePlace;
layout(location = 3) in vec3 shade;
layout(location = 4) in vec4 right;
layout(location = 5) in vec4 up;
layout(location = 6) in vec4 ahead;
layout(location = 7) in vec4 tint;
layout(location = 8) in vec4 section;
uniform mat4 viewProjection;
uniform vec2 fogRange;
out float fog;

vec3 Placed()
{
    vec4 point = vec4(place, 1.0);
    return vec3(dot(right, point), dot(up, point), dot(ahead, point));
}

void Project(vec3 world)
{
    gl_Position = viewProjection * vec4(world, 1.0);
    fog = (gl_Position.w - fogRange.x) * fogRange.y;
}

vec3 Tinted(vec3 light)
{
    return mix(vec3(dot(light, vec3(0.21, 0.72, 0.07))), light, tint.a) * tint.rgb;
}
)";

// Colours come from the palette in a handful of large flat areas, so everything is worked out at the corners
// and the pixels only have to be filled: a software rasteriser and a phone's chip are equally glad.
constexpr const char* litCode = R"(
uniform sampler2D palette;
uniform vec3 keyHeading;
uniform vec3 keyLight;
uniform vec3 rimHeading;
uniform vec3 rimLight;
uniform vec3 fromAbove;
uniform vec3 fromBelow;
uniform float glow;
out vec3 tone;
void main()
{
    Project(Placed());
    vec3 colour = textureLod(palette, texturePlace + section.xy, 0.0).rgb;
    vec3 facing = normalize(vec3(dot(right.xyz, normal), dot(up.xyz, normal), dot(ahead.xyz, normal)));
    vec3 light = mix(fromBelow, fromAbove, facing.y * 0.5 + 0.5)
        + keyLight * max(0.0, -dot(facing, keyHeading))
        + rimLight * max(0.0, -dot(facing, rimHeading));
    tone = Tinted(colour * mix(light, vec3(1.0), glow) * shade * shade * 4.0);
})";

constexpr const char* litPixelCode = R"(
in vec3 tone;
in float fog;
uniform vec3 fogLight;
out vec4 result;
void main()
{
    result = vec4(Shown(mix(tone, fogLight, clamp(fog, 0.0, 1.0))), 1.0);
})";

// Light that is only added: it must fade in the fog, not take its colour.
constexpr const char* softPixelCode = R"(
in vec3 tone;
in float fog;
out vec4 result;
void main()
{
    result = vec4(tone * (1.0 - clamp(fog, 0.0, 1.0)), 0.0);
})";

constexpr const char* plainCode = R"(
out vec2 at;
out vec3 filter_;
void main()
{
    Project(Placed());
    at = texturePlace * section.zw + section.xy;
    filter_ = Tinted(vec3(1.0));
})";

constexpr const char* plainPixelCode = R"(
in vec2 at;
in vec3 filter_;
in float fog;
uniform sampler2D picture;
out vec4 result;
void main()
{
    result = vec4(texture(picture, at).rgb * filter_, 1.0);
})";

Image PaletteImage()
{
    Image image = DecodeImage(ReadAsset("models/palette.png").value_or(""));
    return image.IsEmpty() ? Image{1, 1, {255, 255, 255, 255}} : image;
}

template <typename T>
const void* Offset(T offset)
{
    return reinterpret_cast<const void*>(static_cast<std::uintptr_t>(offset));
}

} // namespace

ModelPainter::ModelPainter(GraphicsDevice& owner)
    : device(owner),
      lit("lit", std::string(inputs) + litCode, litPixelCode),
      plain("plain", std::string(inputs) + plainCode, plainPixelCode),
      soft("soft", std::string(inputs) + litCode, softPixelCode),
      palette(PaletteImage(), Texture::Filter::Colours)
{
    glGenBuffers(1, &instanceBuffer);
}

ModelPainter::~ModelPainter()
{
    glDeleteBuffers(1, &instanceBuffer);
    for (const auto& [model, mesh] : meshes) {
        glDeleteVertexArrays(1, &mesh.vertexArray);
        glDeleteBuffers(1, &mesh.vertices);
        glDeleteBuffers(1, &mesh.indices);
    }
}

const ModelPainter::Mesh& ModelPainter::MeshOf(const Model& model)
{
    const auto [found, isNew] = meshes.try_emplace(&model);
    Mesh& mesh = found->second;
    if (!isNew) {
        return mesh;
    }
    glGenVertexArrays(1, &mesh.vertexArray);
    glBindVertexArray(mesh.vertexArray);
    glGenBuffers(1, &mesh.vertices);
    glBindBuffer(GL_ARRAY_BUFFER, mesh.vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(model.vertices.size() * sizeof(Model::Vertex)),
                 model.vertices.data(), GL_STATIC_DRAW);
    glGenBuffers(1, &mesh.indices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mesh.indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER,
                 static_cast<GLsizeiptr>(model.indices.size() * sizeof(std::uint32_t)), model.indices.data(),
                 GL_STATIC_DRAW);

    const auto attribute = [](GLuint place, GLint size, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(place, size, type, type != GL_FLOAT, sizeof(Model::Vertex), Offset(offset));
    };
    attribute(0, 3, GL_FLOAT, offsetof(Model::Vertex, place));
    attribute(1, 3, GL_BYTE, offsetof(Model::Vertex, normal));
    attribute(2, 2, GL_FLOAT, offsetof(Model::Vertex, texture));
    attribute(3, 3, GL_UNSIGNED_BYTE, offsetof(Model::Vertex, shade));
    for (GLuint place = 4; place < 9; ++place) {
        glEnableVertexAttribArray(place);
        glVertexAttribDivisor(place, 1);
    }
    return mesh;
}

ModelPainter::Batch& ModelPainter::BatchOf(const Model& model, const Model::Part& part,
                                           const Texture* picture, bool mirrored)
{
    const std::uint64_t key =
        reinterpret_cast<std::uintptr_t>(picture) << 20 ^ part.id << 1 ^ (mirrored ? 1 : 0);
    const auto [found, isNew] = places.try_emplace(key, batches.size());
    if (isNew) {
        batches.push_back({&model, &part, picture, mirrored, {}});
    }
    return batches[found->second];
}

void ModelPainter::Collect(const ModelRenderer& renderer)
{
    const Model& model = renderer.GetModel();
    const std::vector<glm::mat4>& matrices = renderer.NodeMatrices();
    const bool mirrored = glm::determinant(glm::mat3(renderer.Owner().WorldMatrix())) < 0;
    const glm::vec4 tint(renderer.tint.Light(), renderer.saturation);
    const glm::vec4 look(0, static_cast<float>(renderer.row) / static_cast<float>(Palette::RowCount()), 1, 1);
    const glm::vec4 section(renderer.pictureOffset, renderer.pictureScale);
    const auto add = [&](const Model& shown, const Model::Part& part, const glm::mat4& place) {
        const glm::mat4 rows = glm::transpose(place);
        const bool isScreen = part.surface == Surface::Screen;
        BatchOf(shown, part, isScreen ? renderer.picture : nullptr, mirrored)
            .instances.push_back({{rows[0], rows[1], rows[2]}, tint, isScreen ? section : look});
    };
    for (const Model::Part& part : model.parts) {
        if (renderer.Shows(part.node)) {
            add(model, part, matrices[static_cast<std::size_t>(part.node)]);
        }
    }
    for (const ModelRenderer::Attachment& attachment : renderer.attachments) {
        for (const Model::Part& part : attachment.model->parts) {
            add(*attachment.model, part, matrices[static_cast<std::size_t>(attachment.node)] * part.place);
        }
    }
}

void ModelPainter::Prepare(const Shader& shader, const glm::mat4& viewProjection,
                           const Environment& environment) const
{
    const auto set = [&](const char* name, const glm::vec3& value) {
        glUniform3fv(shader.Uniform(name), 1, glm::value_ptr(value));
    };
    shader.Use();
    glUniformMatrix4fv(shader.Uniform("viewProjection"), 1, GL_FALSE, glm::value_ptr(viewProjection));
    const Fog& fog = environment.fog;
    glUniform2f(shader.Uniform("fogRange"), fog.start,
                fog.enabled ? 1 / std::max(fog.end - fog.start, .001f) : 0.0f);
    set("fogLight", fog.colour.Light());
    set("keyHeading", glm::normalize(environment.key.heading));
    set("keyLight", environment.key.light);
    set("rimHeading", glm::normalize(environment.rim.heading));
    set("rimLight", environment.rim.light);
    set("fromAbove", environment.fromAbove);
    set("fromBelow", environment.fromBelow);
}

void ModelPainter::Draw(const Camera& camera, const Environment& environment)
{
    const glm::mat4 viewProjection = camera.Projection() * camera.View();
    const Frustum frustum(viewProjection);
    for (Batch& batch : batches) {
        batch.instances.clear();
    }
    for (const ModelRenderer* renderer : RenderList::Of<ModelRenderer>()) {
        if (renderer->visible && (renderer->Owner().layer & camera.mask) != 0 &&
            frustum.Touches(renderer->WorldBounds())) {
            Collect(*renderer);
        }
    }

    sorted.clear();
    for (const Batch& batch : batches) {
        sorted.insert(sorted.end(), batch.instances.begin(), batch.instances.end());
    }
    for (const Batch& batch : batches) {
        MeshOf(*batch.model);
    }
    glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(sorted.size() * sizeof(Instance)), sorted.data(),
                 GL_STREAM_DRAW);

    glEnable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    Prepare(plain, viewProjection, environment);
    Prepare(soft, viewProjection, environment);
    Prepare(lit, viewProjection, environment);
    DrawBatches(false);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);
    glDepthMask(GL_FALSE);
    DrawBatches(true);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    glFrontFace(GL_CCW);
}

void ModelPainter::DrawBatches(bool sprites)
{
    std::size_t first = 0;
    const Shader* used = nullptr;
    for (const Batch& batch : batches) {
        if (batch.instances.empty()) {
            continue;
        }
        const std::size_t start = first * sizeof(Instance);
        first += batch.instances.size();
        const Surface surface = batch.part->surface;
        if ((surface == Surface::Sprite) != sprites || (surface == Surface::Screen && !batch.picture)) {
            continue;
        }
        const Shader& shader = sprites ? soft : surface == Surface::Screen ? plain : lit;
        if (used != &shader) {
            shader.Use();
            used = &shader;
        }
        if (surface == Surface::Screen) {
            batch.picture->Bind();
        } else {
            palette.Bind();
            glUniform1f(shader.Uniform("glow"), surface == Surface::Glow || sprites ? 1 : 0);
        }
        glBindVertexArray(MeshOf(*batch.model).vertexArray);
        for (GLuint i = 0; i < 5; ++i) {
            glVertexAttribPointer(4 + i, 4, GL_FLOAT, GL_FALSE, sizeof(Instance),
                                  Offset(start + i * sizeof(glm::vec4)));
        }
        glFrontFace(batch.mirrored ? GL_CW : GL_CCW);
        glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(batch.part->indexCount), GL_UNSIGNED_INT,
                                Offset(batch.part->firstIndex * sizeof(std::uint32_t)),
                                static_cast<GLsizei>(batch.instances.size()));
        device.CountDraw();
    }
}

} // namespace engine
