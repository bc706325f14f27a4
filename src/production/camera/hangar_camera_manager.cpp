#include "production/camera/hangar_camera_manager.h"

#include "engine/render/camera.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas.h"

#include <glm/trigonometric.hpp>

#include <cmath>
#include <utility>

namespace production {

namespace {

constexpr float FieldOfView = 45;
constexpr float Distance = 34.5f;
// Tall phones are too narrow to show rocket and shaft from there.
constexpr float TallScreen = 1.8f; // height by width
constexpr float DistanceOnTallScreens = 40.5f;
constexpr float TallScreenMargin = 2;
constexpr float SeenWidth = 16.5f; // from the button of the shaft's crew on

constexpr float Aside = -0.35f; // the elevator passes clear of the badges at the left edge
constexpr float Lowest = 6.8f;  // the crews' feet stand clear of the screen's lower buttons
constexpr float PullDown = 3;
constexpr float AboveGround = -4.2f; // nobody looks from beneath it, however high a panel is
// Above the elevator's machine.
constexpr float SafeTop = 6;
constexpr float ClampTop = 11;

bool IsTallScreen()
{
    return 1 / engine::Camera::Aspect() > TallScreen;
}

float DistanceOnThisScreen()
{
    const float forWidth = SeenWidth / 2 / engine::Camera::Aspect() / std::tan(glm::radians(FieldOfView / 2));
    return IsTallScreen() ? std::max(DistanceOnTallScreens, forWidth) : Distance;
}

} // namespace

void HangarCameraManager::OnCreate()
{
    engine::Object& eye = engine::Object::Create("Camera", &Owner(), false);
    camera = eye.Add<engine::Camera>();
    drag = eye.Add<CameraDrag>();
    eye.SetActive(true);
    ResetInitialPosition();
    SetTowerHeight(0);
    drag->MoveToBot();
}

// A phone is turned, a window changes its shape.
void HangarCameraManager::OnPresent()
{
    if (std::exchange(aspect, engine::Camera::Aspect()) != engine::Camera::Aspect() && drag->IsEnabled()) {
        engine::Object& eye = camera->Owner();
        eye.SetPosition({eye.Position().x, eye.Position().y, -DistanceOnThisScreen()});
        SetAreas();
    }
}

void HangarCameraManager::SetTowerHeight(float machineHeight)
{
    towerHeight = machineHeight;
    SetAreas();
}

void HangarCameraManager::SetAreas()
{
    const float lowest = std::max(Lowest - hiddenHeight, AboveGround);
    CameraAreas areas{{{Aside, lowest}, {Aside, std::max(lowest, towerHeight + SafeTop)}},
                      {{Aside, std::max(lowest - PullDown, AboveGround)},
                       {Aside, std::max(lowest, towerHeight + ClampTop)}}};
    if (IsTallScreen()) {
        areas.safe.Narrow(TallScreenMargin);
    }
    drag->SetBounds(areas);
}

void HangarCameraManager::ShowAbovePanel(glm::vec2 place, float panelHeight, float duration)
{
    constexpr float abovePanel = 300; // a storey's height
    const float unit = drag->UnitsPerCanvasUnit();
    hiddenHeight = panelHeight * unit;
    SetAreas();
    const float aboveMiddle = panelHeight + abovePanel - engine::ui::PictureSize().y / 2;
    drag->AnimateToPosition(place - glm::vec2(0, aboveMiddle * unit), duration);
}

void HangarCameraManager::EndPanel()
{
    constexpr float duration = 0.16f; // with the panel: behind it the ground is bare
    hiddenHeight = 0;
    SetAreas();
    drag->Return(duration);
}

void HangarCameraManager::ResetInitialPosition()
{
    engine::Object& eye = camera->Owner();
    aspect = engine::Camera::Aspect();
    eye.SetPosition({Aside, eye.Position().y, -DistanceOnThisScreen()});
    eye.SetAngles({0, 0, 0});
    camera->fieldOfView = FieldOfView;
    drag->SetEnabled(true);
}

bool HangarCameraManager::RocketUICameraEnabled() const
{
    return camera->mask != 0;
}

void HangarCameraManager::SetRocketUICameraEnabled(bool enable)
{
    camera->mask = enable ? ~0u : 0;
    drag->SetEnabled(enable);
}

} // namespace production
