#include "engine/render/model_painter.h"

#include "engine/render/buffer_offset.h"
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
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

namespace {

/// That every chip takes in one call.
constexpr std::size_t MostInstances = 40;

constexpr const char* Inputs = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 texturePlace;
layout(location = 3) in vec4 shade;
uniform vec4 instances[40 * 5]; // MostInstances
uniform mat4 viewProjection;
uniform vec2 fogRange;
out float fog;

vec4 right;
vec4 up;
vec4 ahead;
vec4 tint;
vec4 section;

vec3 Placed()
{
    int first = gl_InstanceID * 5;
    right = instances[first];
    up = instances[first + 1];
    ahead = instances[first + 2];
    tint = instances[first + 3];
    section = instances[first + 4];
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
constexpr const char* LitCode = R"(
uniform sampler2D palette;
uniform vec3 keyHeading;
uniform vec3 keyLight;
uniform vec3 rimHeading;
uniform vec3 rimLight;
uniform vec3 fromAbove;
uniform vec3 fromBelow;
uniform vec3 eye;
uniform vec3 fogLight;
uniform mat4 toShadowMap;
#ifdef SMALL
uniform highp sampler2DShadow shadowMap;
out vec3 shown;
#else
out vec3 inShadow;
out vec3 inLight;
out vec3 shadowPlace;
#endif
void main()
{
    vec3 world = Placed();
    Project(world);
    fog *= section.z;
    vec4 colour = textureLod(palette, texturePlace + section.xy, 0.0);
    vec3 facing = normalize(vec3(dot(right.xyz, normal), dot(up.xyz, normal), dot(ahead.xyz, normal)));
    vec3 light = mix(fromBelow, fromAbove, facing.y * 0.5 + 0.5)
        + rimLight * max(0.0, -dot(facing, rimHeading));
    vec3 direct = keyLight * max(0.0, -dot(facing, keyHeading));

    // The palette's alpha tells how matt a colour is; the others mirror the lamp, and more at their edges.
    vec3 look = normalize(world - eye);
    vec3 mirrored = reflect(look, facing);
    float edge = 1.0 + dot(look, facing);
    float gloss = 1.0 - colour.a;
    // Its 20th power, without the logarithm that a power takes.
    float towards = max(0.0, -dot(mirrored, keyHeading));
    float fourth = towards * towards * towards * towards;
    float eighth = fourth * fourth;
    vec3 lamp = keyLight * (0.6 * fourth * eighth * eighth);
    vec3 sky = fromAbove * (edge * edge * (1.2 + mirrored.y));

    // Where more than the open sky's light was baked in, a lamp is near: that part is warm, whatever the sky.
    vec3 all = shade.rgb * shade.rgb * 4.0;
    vec3 baked = mix(min(all, 1.0), all, shade.a);
    light += (all - baked) * vec3(0.8, 0.5, 0.22);
    vec3 tone = Tinted(mix(colour.rgb * light + gloss * sky, colour.rgb, shade.a) * baked);
    vec3 keyTone = Tinted((colour.rgb * direct + gloss * lamp) * baked * (1.0 - shade.a));
    float haze = clamp(fog, 0.0, 1.0);
    // A little off the surface, so that it doesn't shade itself.
    vec3 place = (toShadowMap * vec4(world + facing * 0.09, 1.0)).xyz * 0.5 + 0.5;
#ifdef SMALL
    shown = Shown(mix(tone + keyTone * textureLod(shadowMap, place, 0.0), fogLight, haze));
#else
    inShadow = Shown(mix(tone, fogLight, haze));
    inLight = Shown(mix(tone + keyTone, fogLight, haze));
    shadowPlace = place;
#endif
})";

// One smooth look at the shadow map is enough; small things take theirs at the corners, too. What lies beyond
// the shadows needs none.
constexpr const char* LitPixelCode = R"(
out mediump vec4 result;
#if defined(SMALL)
in mediump vec3 shown;
void main()
{
    result = vec4(shown, 1.0);
}
#elif defined(DISTANT)
in mediump vec3 inLight;
void main()
{
    result = vec4(inLight, 1.0);
}
#else
in mediump vec3 inShadow;
in mediump vec3 inLight;
in vec3 shadowPlace;
uniform mediump sampler2DShadow shadowMap;

void main()
{
    result = vec4(mix(inShadow, inLight, textureLod(shadowMap, shadowPlace, 0.0)), 1.0);
}
#endif
)";

// Light that is only added: it must fade in the fog, not take its colour. Between the corners it falls off
// evenly to the eye, so that no rim shows.
constexpr const char* SoftCode = R"(
uniform sampler2D palette;
out vec3 glow;
void main()
{
    Project(Placed());
    vec3 colour = textureLod(palette, texturePlace + section.xy, 0.0).rgb;
    glow = Shown(Tinted(colour * shade.rgb * shade.rgb * 4.0)) * (1.0 - clamp(fog * section.z, 0.0, 1.0));
})";

constexpr const char* SoftPixelCode = R"(
in vec3 glow;
out vec4 result;
void main()
{
    result = vec4(glow, 0.0);
})";

constexpr const char* PlainCode = R"(
out vec2 at;
out vec3 filter_;
void main()
{
    Project(Placed());
    at = texturePlace * section.zw + section.xy;
    filter_ = Tinted(vec3(1.0));
})";

constexpr const char* PlainPixelCode = R"(
in vec2 at;
in vec3 filter_;
in float fog;
uniform sampler2D picture;
out vec4 result;
void main()
{
    result = vec4(texture(picture, at).rgb * filter_, 1.0);
})";

constexpr const char* CasterCode = R"(
void main()
{
    Project(Placed());
})";

constexpr const char* CasterPixelCode = R"(
void main()
{
})";

} // namespace

ModelPainter::ModelPainter(GraphicsDevice& owner)
    : device(owner),
      lit("lit", std::string(Inputs) + LitCode, LitPixelCode),
      litSmall("lit small", std::string("#define SMALL\n") + Inputs + LitCode,
               std::string("#define SMALL\n") + LitPixelCode),
      litDistant("lit distant", std::string(Inputs) + LitCode,
                 std::string("#define DISTANT\n") + LitPixelCode),
      plain("plain", std::string(Inputs) + PlainCode, PlainPixelCode),
      soft("soft", std::string(Inputs) + SoftCode, SoftPixelCode),
      caster("caster", std::string(Inputs) + CasterCode, CasterPixelCode),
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

ModelPainter::Batch& ModelPainter::BatchOf(const Batch& alike)
{
    const std::uint64_t key = reinterpret_cast<std::uintptr_t>(alike.picture) << 20 ^ alike.part->id << 3 ^
                              (alike.mirrored ? 4 : 0) ^ (alike.casts ? 2 : 0) ^ (alike.distant ? 1 : 0);
    const auto [found, isNew] = places.try_emplace(key, batches.size());
    if (isNew) {
        batches.push_back(alike);
    }
    return batches[found->second];
}

struct ModelPainter::View {
    Frustum picture;
    Frustum shadowMap;
    glm::vec3 eye;
    glm::vec3 light; ///< where the key light heads
    float depth;     ///< of the stage that has shadows; 0 for none
    float pixel;     ///< its size at a distance of one

    float PixelAt(const Box& box) const
    {
        return pixel * glm::distance(eye, glm::clamp(eye, box.low, box.high));
    }
    bool IsSeen(const Box& box) const { return picture.Touches(box); }
    /// Its shadow falls into the picture. What stands on a floor shades only that.
    bool Shades(const Box& box, bool isSmall) const
    {
        if (depth <= 0 || box.low.z > depth || !shadowMap.Touches(box)) {
            return false;
        }
        const float toFloor = box.Size().y / std::max(-light.y, .1f);
        const float toBack = std::max(depth - box.low.z, 0.0f) / std::max(light.z, .1f);
        const glm::vec3 way = light * (isSmall ? std::min(toFloor, toBack) : toBack);
        Box reached = box;
        reached.Add({box.low + way, box.high + way});
        return picture.Touches(reached);
    }
};

void ModelPainter::Collect(const ModelRenderer& renderer, const View& view, bool unseen)
{
    using enum ModelRenderer::Trait;
    const Model& model = renderer.GetModel();
    const std::vector<glm::mat4>& matrices = renderer.NodeMatrices();
    const float distance =
        unseen ? std::numeric_limits<float>::max() : glm::distance(view.eye, renderer.WorldBounds().Centre());
    const bool mirrored = glm::determinant(glm::mat3(renderer.Owner().WorldMatrix())) < 0;
    const glm::vec4 tint(renderer.tint.Light(), renderer.saturation);
    const float row = static_cast<float>(renderer.row) / static_cast<float>(Palette::RowCount());
    const glm::vec4 section(renderer.pictureOffset, renderer.pictureScale);
    const auto add = [&](const Model& shown, const Model::Part& part, const glm::mat4& place, int node) {
        // Figures and things are looked at as a whole, what is built part by part.
        const Box box = part.bounds.Placed(place);
        const bool isSeen = model.isSmall ? !unseen : view.IsSeen(box);
        const bool casts = part.surface == Surface::Palette && !renderer.Has(Shadowless, node) &&
                           (model.isSmall ? view.depth > 0 : view.Shades(box, false));
        if (isSeen == unseen || (unseen && !casts)) {
            return;
        }
        if (casts && part.isSmall) {
            smallShadows.Add(shown, part, place);
            if (unseen) {
                return;
            }
        }
        const bool isDistant = view.depth <= 0 || box.low.z > view.depth;
        const glm::mat4 rows = glm::transpose(place);
        const bool isScreen = part.surface == Surface::Screen;
        const glm::vec4 look(0, row, renderer.Has(Clear, node) ? 0 : 1, 0);
        Batch& batch = BatchOf({&shown,
                                &part,
                                isScreen ? renderer.picture : nullptr,
                                mirrored,
                                casts && !part.isSmall,
                                isDistant,
                                {}});
        const bool isFirst = batch.instances.empty();
        const float pixel = view.PixelAt(box) / glm::length(glm::vec3(place[1]));
        batch.distance = isFirst ? distance : std::min(batch.distance, distance);
        if (!unseen) {
            batch.pixel = isFirst ? pixel : std::min(batch.pixel, pixel);
        }
        batch.instances.push_back({{rows[0], rows[1], rows[2]}, tint, isScreen ? section : look});
    };
    for (const Model::Part& part : model.parts) {
        if (!renderer.Has(Hidden, part.node)) {
            add(model, part, matrices[static_cast<std::size_t>(part.node)], part.node);
        }
    }
    for (const ModelRenderer::Attachment& attachment : renderer.attachments) {
        for (const Model::Part& part : attachment.model->parts) {
            add(*attachment.model, part, matrices[static_cast<std::size_t>(attachment.node)] * part.place,
                attachment.node);
        }
    }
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
    const View view{Frustum(camera.Projection() * camera.View()),
                    Frustum(shadows.ViewProjection()),
                    camera.Owner().WorldPosition(),
                    glm::normalize(environment.key.heading),
                    environment.shadowDepth,
                    2 * std::tan(glm::radians(camera.fieldOfView) / 2) /
                        static_cast<float>(device.WorldSize().y)};
    const bool hasShadows = view.depth > 0;
    for (Batch& batch : batches) {
        batch.instances.clear();
    }
    casters.clear();
    for (const ModelRenderer* renderer : RenderList::Of<ModelRenderer>()) {
        if (!renderer->visible || (renderer->Owner().layer & camera.mask) == 0) {
            continue;
        }
        const Box box = renderer->WorldBounds();
        const bool isSmall = renderer->GetModel().isSmall;
        const bool isSeen = view.IsSeen(box);
        if (isSeen) {
            Collect(*renderer, view, false);
        }
        if (isSmall ? !isSeen && view.Shades(box, true) : view.Shades(box, false)) {
            casters.push_back(renderer);
        }
    }
    for (Batch& batch : batches) {
        batch.seen = batch.instances.size();
    }
    for (const ModelRenderer* renderer : casters) {
        Collect(*renderer, view, true);
    }
    Sort();

    glEnable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    shadows.Begin();
    if (hasShadows) {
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

void ModelPainter::Sort()
{
    nearestFirst.clear();
    for (const Batch& batch : batches) {
        if (!batch.instances.empty()) {
            nearestFirst.push_back(&batch);
        }
    }
    // What is behind something else then needn't be filled.
    std::ranges::sort(nearestFirst, {}, &Batch::distance);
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
    for (const Batch* drawn : nearestFirst) {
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
        for (std::size_t first = 0; first < count; first += MostInstances) {
            const std::size_t some = std::min(count - first, MostInstances);
            glUniform4fv(instances, static_cast<GLsizei>(some * sizeof(Instance) / sizeof(glm::vec4)),
                         glm::value_ptr(batch.instances[first].place[0]));
            glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(indices.count), GL_UNSIGNED_INT,
                                    BufferOffset(indices.first * sizeof(std::uint32_t)),
                                    static_cast<GLsizei>(some));
            device.CountDraw();
        }
    }
}

} // namespace engine
