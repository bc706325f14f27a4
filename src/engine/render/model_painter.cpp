#include "engine/render/model_painter.h"

#include "engine/render/buffer_offset.h"
#include "engine/render/camera.h"
#include "engine/render/device.h"
#include "engine/render/model_shaders.h"
#include "engine/scene/object.h"

#include <GLES3/gl3.h>
#include <glm/geometric.hpp>
#include <glm/gtc/type_ptr.hpp>

#include <algorithm>
#include <string>

namespace engine {

namespace {

const std::string Small = "#define SMALL\n";
const std::string Distant = "#define DISTANT\n";

std::string Corners(const char* code)
{
    return std::string(ModelShaders::Inputs) + code;
}

} // namespace

ModelPainter::ModelPainter(GraphicsDevice& owner)
    : device(owner),
      lit("lit", Corners(ModelShaders::Lit), ModelShaders::LitPixels),
      litSmall("lit small", Small + Corners(ModelShaders::Lit), Small + ModelShaders::LitPixels),
      litDistant("lit distant", Corners(ModelShaders::Lit), Distant + ModelShaders::LitPixels),
      plain("plain", Corners(ModelShaders::Plain), ModelShaders::PlainPixels),
      soft("soft", Corners(ModelShaders::Soft), ModelShaders::SoftPixels),
      caster("caster", Corners(ModelShaders::Caster), ModelShaders::CasterPixels),
      palette(Texture::Get("models/palette.png", Texture::Filter::Colours))
{
}

ModelPainter::~ModelPainter()
{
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
        glVertexAttribPointer(place, size, type, type != GL_FLOAT, sizeof(Model::Vertex),
                              BufferOffset(offset));
    };
    attribute(0, 3, GL_FLOAT, offsetof(Model::Vertex, place));
    attribute(1, 3, GL_BYTE, offsetof(Model::Vertex, normal));
    attribute(2, 2, GL_FLOAT, offsetof(Model::Vertex, texture));
    attribute(3, 4, GL_UNSIGNED_BYTE, offsetof(Model::Vertex, shade));
    return mesh;
}

void ModelPainter::Prepare(const Shader& shader, const Camera& camera, const Environment& environment) const
{
    const auto set = [&](const char* name, const glm::vec3& value) {
        glUniform3fv(shader.Uniform(name), 1, glm::value_ptr(value));
    };
    const glm::mat4 viewProjection = camera.Projection() * camera.View();
    shader.Use();
    glUniformMatrix4fv(shader.Uniform("viewProjection"), 1, GL_FALSE, glm::value_ptr(viewProjection));
    set("eye", camera.Owner().WorldPosition());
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
    shadows.Aim(camera, environment.key, environment.shadowDepth, device.WorldSize());
    batches.Gather(camera, environment, shadows, smallShadows, device.WorldSize());

    glEnable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    shadows.Begin();
    if (environment.shadowDepth > 0) {
        caster.Use();
        glUniformMatrix4fv(caster.Uniform("viewProjection"), 1, GL_FALSE,
                           glm::value_ptr(shadows.ViewProjection()));
        DrawBatches(Pass::Shadows, caster);
        if (smallShadows.Draw(shadows.ViewProjection())) {
            device.CountDraw();
        }
    }
    shadows.End();
    device.Clear();

    shadows.Bind(1);
    palette.Bind();
    for (const auto& [shader, pass] : {std::pair{&litSmall, Pass::Small}, std::pair{&lit, Pass::Large},
                                       std::pair{&litDistant, Pass::Distant}}) {
        Prepare(*shader, camera, environment);
        glUniform1i(shader->Uniform("shadowMap"), 1);
        glUniformMatrix4fv(shader->Uniform("toShadowMap"), 1, GL_FALSE,
                           glm::value_ptr(shadows.ViewProjection()));
        DrawBatches(pass, *shader);
    }
    Prepare(plain, camera, environment);
    DrawBatches(Pass::Screens, plain);
    glFrontFace(GL_CCW);
}

void ModelPainter::DrawLights(const Camera& camera, const Environment& environment)
{
    Prepare(soft, camera, environment);
    palette.Bind();
    glEnable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR);
    glDepthMask(GL_FALSE);
    DrawBatches(Pass::Lights, soft);
    glFrontFace(GL_CCW);
}

bool ModelPainter::Takes(Pass pass, const Batch& batch)
{
    switch (pass) {
    case Pass::Shadows:
        return batch.casts;
    case Pass::Small:
        return batch.part->surface == Surface::Palette && batch.part->isSmall;
    case Pass::Large:
        return batch.part->surface == Surface::Palette && !batch.part->isSmall && !batch.distant;
    case Pass::Distant:
        return batch.part->surface == Surface::Palette && !batch.part->isSmall && batch.distant;
    case Pass::Screens:
        return batch.part->surface == Surface::Screen && batch.picture;
    case Pass::Lights:
        return batch.part->surface == Surface::Light;
    }
    return false;
}

void ModelPainter::DrawBatches(Pass pass, const Shader& shader)
{
    const bool asCasters = pass == Pass::Shadows;
    const int instances = shader.Uniform("instances");
    bool mirrored = false;
    glFrontFace(GL_CCW);
    for (const Batch* drawn : batches.NearestFirst()) {
        const Batch& batch = *drawn;
        const std::size_t count = asCasters ? batch.instances.size() : batch.seen;
        if (count == 0 || !Takes(pass, batch)) {
            continue;
        }
        // So many pixels off, and nobody sees it; shadows are soft.
        const float off = asCasters ? 2 * shadows.Pixel() : 1.7f * batch.pixel;
        const Model::Section& indices = batch.part->Shape(off);
        if (indices.count == 0) {
            continue;
        }
        if (batch.picture) {
            batch.picture->Bind();
        }
        if (batch.mirrored != mirrored) {
            mirrored = batch.mirrored;
            glFrontFace(mirrored ? GL_CW : GL_CCW);
        }
        glBindVertexArray(MeshOf(*batch.model).vertexArray);
        for (std::size_t first = 0; first < count; first += ModelShaders::MostInstances) {
            const std::size_t some = std::min(count - first, ModelShaders::MostInstances);
            glUniform4fv(instances,
                         static_cast<GLsizei>(some * sizeof(ModelBatches::Instance) / sizeof(glm::vec4)),
                         glm::value_ptr(batch.instances[first].place[0]));
            glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(indices.count), GL_UNSIGNED_INT,
                                    BufferOffset(indices.first * sizeof(std::uint32_t)),
                                    static_cast<GLsizei>(some));
            device.CountDraw();
        }
    }
}

} // namespace engine
