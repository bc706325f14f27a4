#pragma once

#include "engine/scene/component.h"
#include "production/camera/camera_drag.h"

#include <cstdint>

namespace engine {
class Camera;
}

namespace production {

/// The camera of the hangar on screen.
class HangarCameraManager : public engine::Component {
public:
    void OnCreate() override;
    void OnPresent() override;

    engine::Camera& Camera() const { return *camera; }
    CameraDrag& Drag() const { return *drag; }

    /// The tower's roof has a new height: the camera may follow up to there.
    void SetTowerHeight(float machineHeight);
    /// Brings the top of a storey into view over a panel at the foot of the screen.
    void ShowAbovePanel(glm::vec2 place, float panelHeight, float duration);
    void EndPanel();
    /// Back to where a mission begins, whatever a launch did to the camera.
    void ResetInitialPosition();

    /// Switched off while something else fills the screen: the hangar isn't drawn and can't be dragged.
    bool RocketUICameraEnabled() const;
    void SetRocketUICameraEnabled(bool enable);

private:
    void SetAreas();

    float aspect = 0; // that the camera stands right for
    float towerHeight = 0;
    float hiddenHeight = 0; // of the world, behind a panel
    engine::Ref<engine::Camera> camera;
    engine::Ref<CameraDrag> drag;
};

} // namespace production
