#include "engine/ui/pick.h"

#include "engine/render/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/collider.h"

#include <glm/matrix.hpp>

#include <algorithm>
#include <limits>

namespace engine::ui {

namespace {

/// `canvasPoint` tells where the finger is on a root canvas.
template <typename CanvasPoint>
Object* Uppermost(bool inWorld, const CanvasPoint& canvasPoint, int below = std::numeric_limits<int>::max())
{
    Object* found = nullptr;
    int order = std::numeric_limits<int>::min();
    ForEachElement(inWorld, [&](const SeenElement& seen) {
        const Affine& here = seen.brush.toCanvas;
        const glm::vec2 point = canvasPoint(*seen.root);
        const auto& parts = seen.rect->Parts();
        if (seen.canvas->Order() >= order && seen.canvas->Order() < below && here.IsInvertible() &&
            seen.brush.clip.Contains(point) &&
            Bounds{{0, 0}, seen.rect->SettledSize()}.Contains(here.Inverse() * point) &&
            std::ranges::any_of(parts,
                                [](const Part* part) { return part->IsRunning() && part->CatchesTouch(); })) {
            found = &seen.rect->Owner();
            order = seen.canvas->Order();
        }
        return true;
    });
    return found;
}

/// Where the line of sight through a point of the screen meets a canvas that hangs in the world.
glm::vec2 PointOnPanel(const Canvas& canvas, glm::vec2 onScreen)
{
    const Camera* camera = Camera::Main();
    if (!camera) {
        return glm::vec2(std::numeric_limits<float>::max());
    }
    const glm::mat4 toCanvas = glm::inverse(canvas.ToWorld());
    const glm::vec2 at = ToPicture(onScreen);
    const glm::vec3 near(toCanvas * glm::vec4(camera->ToWorld(at, camera->nearest), 1));
    const glm::vec3 far(toCanvas * glm::vec4(camera->ToWorld(at, camera->farthest), 1));
    return glm::vec2(near + (far - near) * (near.z / (near.z - far.z)));
}

} // namespace

bool IsOnPanel(const Object& element)
{
    const Rect* root = element.rect;
    while (root && root->Parent()) {
        root = root->Parent();
    }
    const Canvas* canvas = root ? root->Owner().Get<Canvas>() : nullptr;
    return canvas && canvas->IsInWorld();
}

Object* PickElement(glm::vec2 onCanvas, int below)
{
    return Uppermost(
        false, [&](const Canvas&) { return onCanvas; }, below);
}

Object* Pick(glm::vec2 onCanvas)
{
    if (Object* element = PickElement(onCanvas)) {
        return element;
    }
    if (Object* panel =
            Uppermost(true, [&](const Canvas& canvas) { return PointOnPanel(canvas, onCanvas); })) {
        return panel;
    }
    return input::Collider::Pick(onCanvas);
}

} // namespace engine::ui
