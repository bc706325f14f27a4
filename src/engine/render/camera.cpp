#include "engine/render/camera.h"

#include "engine/render/render_list.h"
#include "engine/scene/object.h"

#include <glm/ext/matrix_clip_space.hpp>

namespace engine {

namespace {
float aspect = 9.0f / 16;
Ref<Camera> chosenMain;
} // namespace

void Camera::OnEnable()
{
    RenderList::Add(this);
}

void Camera::OnDisable()
{
    RenderList::Remove(this);
}

glm::mat4 Camera::View() const
{
    return glm::inverse(Owner().WorldMatrix());
}

glm::mat4 Camera::Projection() const
{
    return glm::perspectiveLH_NO(glm::radians(fieldOfView), aspect, nearest, farthest);
}

Camera::PicturePoint Camera::ToPicture(const glm::vec3& world) const
{
    const glm::vec4 seen = Projection() * View() * glm::vec4(world, 1);
    return {glm::vec2(seen) / seen.w * .5f + .5f, seen.w};
}

glm::vec3 Camera::ToWorld(glm::vec2 at, float depth) const
{
    const glm::mat4 projection = Projection();
    const glm::vec2 side = (at * 2.0f - 1.0f) * depth;
    return glm::vec3(Owner().WorldMatrix() *
                     glm::vec4(side.x / projection[0][0], side.y / projection[1][1], depth, 1));
}

void Camera::SetMain(Camera* chosen)
{
    chosenMain = chosen;
}

Camera* Camera::Main()
{
    if (chosenMain && chosenMain->IsRunning()) {
        return chosenMain.Get();
    }
    Camera* first = nullptr;
    for (Camera* camera : RenderList::Of<Camera>()) {
        if (!first || camera->order < first->order) {
            first = camera;
        }
    }
    return first;
}

void Camera::SetAspect(float widthByHeight)
{
    aspect = widthByHeight;
}

float Camera::Aspect()
{
    return aspect;
}

} // namespace engine
