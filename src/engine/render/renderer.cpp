#include "engine/render/renderer.h"

#include "engine/render/camera.h"
#include "engine/render/device.h"
#include "engine/render/environment.h"
#include "engine/render/model_painter.h"
#include "engine/render/render_list.h"
#include "engine/render/sky_painter.h"
#include "engine/scene/object.h"

#include <GLES3/gl3.h>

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
    explicit State(GraphicsDevice& owner) : device(owner), modelPainter(owner) {}

    void Draw(const Camera& camera, bool isFirst);

    GraphicsDevice& device;
    ModelPainter modelPainter;
    SkyPainter skyPainter;
};

Renderer::Renderer(GraphicsDevice& device) : state(std::make_unique<State>(device)) {}

Renderer::~Renderer() = default;

void Renderer::Draw()
{
    std::vector<Camera*> cameras = RenderList::Of<Camera>();
    std::erase_if(cameras, [](const Camera* camera) { return camera->mask == 0; });
    std::ranges::stable_sort(cameras, {}, &Camera::order);
    for (const Camera* camera : cameras) {
        state->Draw(*camera, camera == cameras.front());
    }
}

void Renderer::State::Draw(const Camera& camera, bool isFirst)
{
    const Environment& environment = EnvironmentOf(camera);
    if (!isFirst) {
        glDepthMask(GL_TRUE);
        glClear(GL_DEPTH_BUFFER_BIT);
    }
    modelPainter.Draw(camera, environment);
    if (camera.drawsSky) {
        skyPainter.Draw(device, environment.sky, camera.Owner().WorldPosition().y);
    }
}

} // namespace engine
