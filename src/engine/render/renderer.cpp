#include "engine/render/renderer.h"

#include "engine/render/camera.h"
#include "engine/render/debug_lines.h"
#include "engine/render/device.h"
#include "engine/render/environment.h"
#include "engine/render/frustum.h"
#include "engine/render/model_painter.h"
#include "engine/render/particles.h"
#include "engine/render/picture_effect.h"
#include "engine/render/quad_painter.h"
#include "engine/render/render_list.h"
#include "engine/render/sky_painter.h"
#include "engine/render/sprite.h"
#include "engine/render/texture.h"
#include "engine/scene/world.h"

#include <GLES3/gl3.h>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <cmath>

namespace engine {

namespace {

const Environment& EnvironmentOf(const Camera& camera)
{
    static const Environment standard;
    const Object* scene = &camera.Owner();
    while (scene->Parent()) {
        scene = scene->Parent();
    }
    const Environment* found = scene->Find<Environment>(false);
    return found ? *found : standard;
}

} // namespace

struct Renderer::State {
    explicit State(GraphicsDevice& owner) : device(owner), modelPainter(owner), quadPainter(owner) {}

    void Draw(const Camera& camera);
    void AddShadows(const Camera& camera, const Frustum& frustum);
    void AddSprites(const Camera& camera, const Frustum& frustum);
    void AddParticles(const Camera& camera, const Frustum& frustum);
    void DrawLines(const Camera& camera, const glm::mat4& viewProjection);

    GraphicsDevice& device;
    ModelPainter modelPainter;
    SkyPainter skyPainter;
    QuadPainter quadPainter;
};

Renderer::Renderer(GraphicsDevice& device) : state(std::make_unique<State>(device)) {}

Renderer::~Renderer() = default;

void Renderer::Draw()
{
    Model::Complete();
    std::vector<Camera*> cameras = RenderList::Of<Camera>();
    std::erase_if(cameras, [](const Camera* camera) { return camera->mask == 0; });
    std::ranges::stable_sort(cameras, {}, &Camera::order);
    for (const Camera* camera : cameras) {
        state->Draw(*camera);
    }
}

void Renderer::State::Draw(const Camera& camera)
{
    const Environment& environment = EnvironmentOf(camera);
    modelPainter.Draw(camera, environment);
    if (camera.drawsSky) {
        skyPainter.Draw(device, environment.sky, camera.Owner().WorldPosition().y);
    }

    modelPainter.DrawLights(camera, environment);
    const glm::mat4 viewProjection = camera.Projection() * camera.View();
    const Frustum frustum(viewProjection);
    AddShadows(camera, frustum);
    AddSprites(camera, frustum);
    AddParticles(camera, frustum);
    quadPainter.Draw(viewProjection);
    DrawLines(camera, viewProjection);
    if (auto* effect = camera.Owner().Get<PictureEffect>(); effect && effect->IsRunning()) {
        effect->Draw(device.WorldSize());
    }
}

void Renderer::State::AddShadows(const Camera& camera, const Frustum& frustum)
{
    constexpr int below = -10;
    const Texture& picture = Texture::Get("pictures/particles/shadow.png");
    const Colour dark = Colour::Hex(0x0C0730, .6f);
    for (const ModelRenderer* renderer : RenderList::Of<ModelRenderer>()) {
        const Object& object = renderer->Owner();
        if (renderer->shadow <= 0 || !renderer->visible || (object.layer & camera.mask) == 0 ||
            !frustum.Touches(renderer->WorldBounds())) {
            continue;
        }
        const float half = renderer->shadow * std::abs(object.WorldMatrix()[1].y) * .5f;
        const glm::vec3 middle = object.WorldPosition() + glm::vec3(half * .12f, .02f, half * .15f);
        quadPainter.Add(picture, below, middle, {half, 0, 0}, {0, 0, half * .8f}, dark, false);
    }
}

void Renderer::State::AddSprites(const Camera& camera, const Frustum& frustum)
{
    const glm::mat4& eye = camera.Owner().WorldMatrix();
    for (const Sprite* sprite : RenderList::Of<Sprite>()) {
        const Object& object = sprite->Owner();
        if (!sprite->visible || !sprite->picture || (object.layer & camera.mask) == 0) {
            continue;
        }
        const glm::mat4& place = object.WorldMatrix();
        const glm::vec3 middle(place[3]);
        const glm::mat4& axes = sprite->facesCamera ? eye : place;
        const float scale = sprite->facesCamera ? glm::length(glm::vec3(place[1])) : 1;
        const glm::vec3 right = glm::vec3(axes[0]) * (scale * sprite->size.x * .5f);
        const glm::vec3 up = glm::vec3(axes[1]) * (scale * sprite->size.y * .5f);
        const glm::vec3 reach = glm::abs(right) + glm::abs(up);
        if (frustum.Touches({middle - reach, middle + reach})) {
            quadPainter.Add(*sprite->picture, sprite->order, middle, right, up, sprite->tint,
                            sprite->additive);
        }
    }
}

void Renderer::State::AddParticles(const Camera& camera, const Frustum& frustum)
{
    const glm::mat4& eye = camera.Owner().WorldMatrix();
    const double now = World::Current().Time().Time();
    for (ParticleEmitter* emitter : RenderList::Of<ParticleEmitter>()) {
        if ((emitter->Owner().layer & camera.mask) != 0 && frustum.Touches(emitter->Reach())) {
            emitter->Advance(now);
            emitter->Draw(quadPainter, glm::vec3(eye[0]), glm::vec3(eye[1]));
        }
    }
}

void Renderer::State::DrawLines(const Camera& camera, const glm::mat4& viewProjection)
{
    static const Texture white({1, 1, {255, 255, 255, 255}});
    const glm::vec3 eye = camera.Owner().WorldPosition();
    const float pixel = // at a distance of 1
        2 * std::tan(glm::radians(camera.fieldOfView) / 2) / static_cast<float>(device.WorldSize().y);
    for (DebugLines* shown : RenderList::Of<DebugLines>()) {
        for (const bool depthTest : {true, false}) {
            for (const DebugLines::Line& line : shown->Lines()) {
                const glm::vec3 middle = (line.from + line.to) * .5f;
                const glm::vec3 across = glm::cross(line.to - line.from, middle - eye);
                if (line.depthTest == depthTest && across != glm::vec3(0)) {
                    const float width = glm::distance(middle, eye) * pixel;
                    quadPainter.Add(white, 0, middle, (line.to - line.from) * .5f,
                                    glm::normalize(across) * width, line.colour, false);
                }
            }
            glDepthFunc(depthTest ? GL_LEQUAL : GL_ALWAYS);
            quadPainter.Draw(viewProjection);
        }
        glDepthFunc(GL_LEQUAL);
    }
}

} // namespace engine
