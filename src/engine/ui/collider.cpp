/*
 * Keeps the enabled colliders in a shared list and finds the one that a ray meets first. Pick
 * turns a canvas point into a ray for one camera after another, highest order first, and the first
 * camera with a hit decides. Distances are shares of that camera's way from near to far, so they
 * are compared within one camera alone.
 */
#include "engine/ui/collider.h"

#include "engine/render/camera.h"
#include "engine/render/render_list.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas.h"

#include <algorithm>
#include <limits>
#include <vector>

namespace engine::input {

namespace {

std::vector<Collider*>& Colliders()
{
    static std::vector<Collider*> all;
    return all;
}

} // namespace

void Collider::OnEnable()
{
    Colliders().push_back(this);
}

void Collider::OnDisable()
{
    std::erase(Colliders(), this);
}

std::optional<float> Collider::Hit(const Ray& ray) const
{
    const glm::mat4& place = Owner().WorldMatrix();
    // A matrix flattened by a scale of 0 has no inverse.
    if (glm::determinant(place) == 0) {
        return std::nullopt;
    }
    const glm::mat4 toBox = glm::inverse(place);
    const glm::vec3 from = glm::vec3(toBox * glm::vec4(ray.from, 1)) - centre;
    // The 0 keeps the object's position out of the direction. It isn't normalised, so a share
    // along it means the same in the box as in the world.
    const glm::vec3 along = glm::vec3(toBox * glm::vec4(ray.along, 0));
    // Between the later of the three entries and the earliest of the three exits
    const glm::vec3 a = (-size * 0.5f - from) / along;
    const glm::vec3 b = (size * 0.5f - from) / along;
    const glm::vec3 in = glm::min(a, b);
    const glm::vec3 out = glm::max(a, b);
    // The 0 makes a ray that starts inside hit at once and drops boxes behind it. A box of size 1,
    // met from 2 in front with a ray 4 long, is entered at 0.375 and left at 0.625.
    const float entry = std::max({in.x, in.y, in.z, 0.0f});
    return entry <= std::min({out.x, out.y, out.z}) ? std::optional(entry) : std::nullopt;
}

Object* Collider::Pick(glm::vec2 onCanvas)
{
    std::vector<Camera*> cameras(RenderList::Of<Camera>().begin(), RenderList::Of<Camera>().end());
    std::ranges::stable_sort(cameras, std::greater(), &Camera::order);
    for (const Camera* camera : cameras) {
        const glm::vec2 at = ui::ToPicture(onCanvas);
        const glm::vec3 near = camera->ToWorld(at, camera->nearest);
        const Ray ray{near, camera->ToWorld(at, camera->farthest) - near};
        Object* hit = nullptr;
        float nearest = std::numeric_limits<float>::max();
        for (const Collider* collider : Colliders()) {
            const std::optional<float> distance =
                collider->Owner().layer & camera->mask ? collider->Hit(ray) : std::nullopt;
            if (distance && *distance < nearest) {
                nearest = *distance;
                hit = &collider->Owner();
            }
        }
        if (hit) {
            return hit;
        }
    }
    return nullptr;
}

} // namespace engine::input
