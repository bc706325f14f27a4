/*
 * Moves a canvas element every frame to where a point of the world appears in the camera's
 * picture. The point is either read afresh from the pivot or kept in staticPosition, which
 * SetPivot, SetDynamicPivot and OnEnable renew. While the point is out of sight the element is
 * parked far away.
 */
#include "engine/ui/anchors.h"

#include "engine/base/log.h"
#include "engine/ui/canvas.h"

#include <algorithm>

namespace engine::ui {

void WorldSpaceAnchor::SetPivot(Object* to)
{
    if (!to) {
        Log::Warning("{} has no pivot, destroying", Owner().Name());
        pivot = nullptr;
        Owner().Destroy();
        return;
    }
    pivot = to;
    staticPosition = to->WorldPosition() + offset;
}

void WorldSpaceAnchor::SetDynamicPivot(bool to)
{
    // Taken at the moment of the switch, so a pivot that stops being followed leaves the element
    // at its latest place.
    if (pivot) {
        staticPosition = pivot->WorldPosition() + offset;
    }
    dynamic = to;
}

void WorldSpaceAnchor::OnEnable()
{
    Part::OnEnable();
    if (pivot) {
        staticPosition = pivot->WorldPosition() + offset;
    }
}

bool WorldSpaceAnchor::IsOutOfBounds(glm::vec2 centre) const
{
    const Bounds place = Area().CanvasBounds();
    const glm::vec2 pivotNow = Area().CanvasPosition();
    // Measured relative to the element's present position, which may be the parking place, and
    // then moved to `centre`.
    const glm::vec2 low = centre + place.min - pivotNow;
    const glm::vec2 high = centre + place.max - pivotNow;
    const Bounds picture = PictureBounds();
    return (verticalCull && (low.y > picture.max.y || high.y < picture.min.y)) ||
           (horizontalCull && (low.x > picture.max.x || high.x < picture.min.x));
}

void WorldSpaceAnchor::FollowPivot()
{
    if (!pivot) {
        Log::Error("{} has no pivot!", Owner().Name());
        return;
    }
    const Camera* through = camera ? camera.Get() : Camera::Main();
    if (!through) {
        return;
    }
    const Camera::PicturePoint seen =
        through->ToPicture(dynamic ? pivot->WorldPosition() + offset : staticPosition);
    glm::vec2 centre = FromPicture(seen.at);
    const bool out = seen.IsBehind() || IsOutOfBounds(centre);
    if (headroom > 0) {
        const float above = Area().CanvasBounds().max.y - Area().CanvasPosition().y;
        // Comes after the test above, so an element held below the edge still disappears once its
        // real point is out.
        centre.y = std::min(centre.y, PictureBounds().max.y - headroom - above);
    }
    Area().SetCanvasPosition(out ? glm::vec2(-5000) : centre);
    if (out != outOfBounds) {
        // Set before the event, so a handler that asks IsOutOfBounds gets the new answer.
        outOfBounds = out;
        OnOutOfScreenBounds(out);
    }
}

} // namespace engine::ui
