#include "production/camera/camera_drag.h"

#include "engine/render/camera.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/touch.h"
#include "production/camera/smooth_damp.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <algorithm>
#include <cmath>

namespace production {

using engine::input::Touch;

namespace {

constexpr float Standstill = 0.1f; // units a second

float FrameSeconds()
{
    return static_cast<float>(engine::World::Current().Time().RealDelta());
}

// The interface on the screen keeps its touches; signs that hang in the world let the scene be dragged.
bool IsOnInterface(const Touch& touch)
{
    if (!touch.over || !touch.over->rect) {
        return false;
    }
    const auto* canvas = touch.over->FindAbove<engine::ui::Canvas>();
    return !canvas || !canvas->IsInWorld();
}

} // namespace

void CameraDrag::OnEnable()
{
    finger = -1;
    velocity = {};
    returnTime = returnToSafeAreaTime;
}

glm::vec2 CameraDrag::Position() const
{
    return glm::vec2(Owner().Position());
}

void CameraDrag::Place(glm::vec2 at)
{
    Owner().SetPosition({at, Owner().Position().z});
}

glm::vec2 CameraDrag::KeepFixedAxes(glm::vec2 to) const
{
    return {horizontalDrag ? to.x : Position().x, verticalDrag ? to.y : Position().y};
}

void CameraDrag::SetPosition(glm::vec2 to)
{
    Place(areas.safe.Clamp(KeepFixedAxes(to)));
    velocity = {};
}

float CameraDrag::UnitsPerCanvasUnit() const
{
    const float seen = 2 * std::abs(Owner().Position().z) / Owner().Get<engine::Camera>()->Projection()[1][1];
    return seen / engine::ui::PictureSize().y;
}

void CameraDrag::TakeOver(const Touch& touch)
{
    finger = touch.finger;
    pressedAt = touch.at;
    cameraAtPress = Position();
    velocity = {};
    returnTime = returnToSafeAreaTime;
}

const Touch* CameraDrag::FindTouch()
{
    for (const Touch& touch : engine::input::Touches::Get().All()) {
        if (finger < 0 && touch.phase == engine::input::Phase::Began && !IsOnInterface(touch)) {
            TakeOver(touch);
        }
        if (touch.finger == finger) {
            return &touch;
        }
    }
    finger = -1;
    return nullptr;
}

void CameraDrag::OnUpdate()
{
    const float seconds = FrameSeconds();
    if (const Touch* touch = FindTouch()) {
        const glm::vec2 before = Position();
        const glm::vec2 way = (pressedAt - touch->at) * UnitsPerCanvasUnit();
        Place(areas.clamp.Clamp(KeepFixedAxes(cameraAtPress + way)));
        if (touch->IsDown()) {
            // Smoothed a little, since fingers don't move evenly.
            const glm::vec2 now = seconds > 0 ? (Position() - before) / seconds : glm::vec2(0);
            velocity = glm::mix(velocity, now, 0.5f);
            return;
        }
        finger = -1;
    }
    if (!areas.safe.Contains(Position())) {
        const glm::vec2 target = areas.safe.Clamp(Position());
        Place(areas.clamp.Clamp(SmoothDamp(Position(), target, velocity, returnTime, seconds)));
        if (glm::distance(Position(), target) < 0.001f) {
            Place(target);
        }
    } else if (glm::length(velocity) > Standstill) {
        Place(Position() + velocity * seconds);
        velocity *= std::pow(friction, seconds * 60);
    }
}

engine::RoutineHandle CameraDrag::AnimateToPosition(glm::vec2 to, float duration, bool enableDragOnEnd)
{
    animation.Stop();
    if (!Owner().IsActive()) {
        SetPosition(to);
        return {};
    }
    animation =
        Start(Glide(areas.clamp.Clamp(KeepFixedAxes(areas.safe.Clamp(to))), duration, enableDragOnEnd));
    return animation;
}

engine::Routine CameraDrag::Glide(glm::vec2 to, float duration, bool enableDragOnEnd)
{
    SetEnabled(false);
    velocity = {};
    do {
        co_await engine::NextFrame;
        Place(SmoothDamp(Position(), to, velocity, duration, FrameSeconds()));
    } while (glm::distance(Position(), to) > 0.01f || glm::length(velocity) > Standstill);
    Place(to);
    velocity = {};
    SetEnabled(enableDragOnEnd);
}

} // namespace production
