#pragma once

#include "engine/scene/component.h"
#include "production/camera/camera_drag.h"

#include <cstdint>

namespace engine {
class Camera;
}

namespace production {

class LaunchController;

// The camera of the hangar on screen.
class HangarCameraManager : public engine::Component {
public:
    void OnCreate() override;

    engine::Camera& Camera() const { return *camera; }
    CameraDrag& Drag() const { return *drag; }
    LaunchController& Launch() const { return *launch; }

    // The tower's roof has a new height: the camera may follow up to there.
    void SetTowerHeight(float machineHeight);
    // Back to where a mission begins, whatever a launch did to the camera.
    void ResetInitialPosition();

    // Switched off while something else fills the screen: the hangar isn't drawn and can't be dragged.
    bool RocketUICameraEnabled() const;
    void SetRocketUICameraEnabled(bool enable);

private:
    engine::Ref<engine::Camera> camera;
    engine::Ref<CameraDrag> drag;
    engine::Ref<LaunchController> launch;
};

} // namespace production
