#include "engine/ui/safe_area.h"

#include "engine/ui/canvas.h"

namespace engine::ui {

namespace {

Bounds safe{{0, 0}, ScreenSize};

/// Between a snapped element and the edge.
constexpr float SnapOffset = 10;

} // namespace

const Bounds& SafeArea()
{
    return safe;
}

void SetSafeArea(const Bounds& area)
{
    safe = area;
}

void KeepInsideSafeArea::Move(SafeAreaMoveDirection where, float by)
{
    direction = where;
    offsetY = by;
    Area().SetPosition(Area().Place().position + glm::vec2(0, by));
}

void KeepInsideSafeArea::OnCreate()
{
    if (safe.Size() == ScreenSize) {
        return;
    }
    const Bounds place = Area().CanvasBounds();
    const float above = safe.max.y - ScreenSize.y; // negative
    const float below = safe.min.y;
    switch (settings) {
    case SafeAreaSettings::Default:
        if (place.max.y > safe.max.y) {
            Move(SafeAreaMoveDirection::Downwards, above);
        } else if (place.min.y < safe.min.y) {
            Move(SafeAreaMoveDirection::Upwards, below);
        }
        break;
    case SafeAreaSettings::MoveUpwards:
        Move(SafeAreaMoveDirection::Upwards, below);
        break;
    case SafeAreaSettings::MoveDownwards:
        Move(SafeAreaMoveDirection::Downwards, above);
        break;
    case SafeAreaSettings::SnapTop:
        Move(SafeAreaMoveDirection::Top, safe.max.y - place.max.y - SnapOffset);
        break;
    case SafeAreaSettings::SnapBottom:
        Move(SafeAreaMoveDirection::Bottom, safe.min.y - place.min.y);
        break;
    case SafeAreaSettings::Shrink: {
        Placement shrunk = Area().Place();
        shrunk.size.y -= below - above;
        shrunk.position.y += below - shrunk.pivot.y * (below - above);
        Area().SetPlace(shrunk);
        break;
    }
    }
}

} // namespace engine::ui
