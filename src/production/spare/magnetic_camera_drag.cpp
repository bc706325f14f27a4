#include "production/spare/magnetic_camera_drag.h"

#include "engine/animation/easing.h"
#include "engine/scene/now.h"
#include "engine/ui/canvas.h"

#include <glm/common.hpp>

#include <algorithm>
#include <cmath>

namespace production {

namespace {

constexpr float SecondsOnTheWay = 1 / 3.0f;
constexpr double SecondsBetweenSwipes = 1;
constexpr float ShortestSwipe = 0.1f; // in heights of the screen
constexpr float MoveUpScreenRatio = 0.3f;
constexpr float MoveDownScreenRatio = 0.6f;

} // namespace

void MagneticCameraDrag::OnCreate()
{
    subscriptions += engine::input::Touches::Get().OnEnd.Subscribe(
        [this](const engine::input::Touch& touch) { HandleEnd(touch); });
}

void MagneticCameraDrag::SetMagnets(std::vector<ICameraMagnet*> all)
{
    magnets = std::move(all);
    std::ranges::sort(magnets, {}, &ICameraMagnet::Y);
    current = magnets.size();
    SetCurrent(0);
}

void MagneticCameraDrag::SetCurrent(int index)
{
    if (magnets.empty()) {
        return;
    }
    const auto next = static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(magnets.size()) - 1));
    if (next == current) {
        return;
    }
    if (current < magnets.size()) {
        magnets[current]->OnInactive();
    }
    current = next;
    start = Owner().Position().y;
    since = engine::RealNow();
    magnets[current]->OnActive();
    OnTargetMagnetChange(*magnets[current]);
}

void MagneticCameraDrag::OnUpdate()
{
    if (magnets.empty()) {
        return;
    }
    const auto passed = static_cast<float>(engine::RealNow() - since);
    const float share = std::min(1.0f, passed / SecondsOnTheWay);
    glm::vec3 place = Owner().Position();
    place.y = glm::mix(start, magnets[current]->Y(), engine::ease::InOutQuad(share));
    Owner().SetPosition(place);
}

void MagneticCameraDrag::HandleEnd(const engine::input::Touch& touch)
{
    if (!IsRunning() || engine::RealNow() - since < SecondsBetweenSwipes) {
        return;
    }
    const float height = engine::ui::ScreenSize.y;
    const float swipe = (touch.at.y - touch.start.y) / height;
    if (std::abs(swipe) >= ShortestSwipe) {
        swipe > 0 ? MoveDown() : MoveUp();
    } else if (touch.start.y < MoveUpScreenRatio * height) {
        MoveUp();
    } else if (touch.start.y >= MoveDownScreenRatio * height) {
        MoveDown();
    }
}

} // namespace production
