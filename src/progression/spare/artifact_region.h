#pragma once

#include "engine/scene/object.h"
#include "production/spare/magnetic_camera_drag.h"

namespace progression {

/// A place in the world where something is found: it draws the camera, and signs can be hung on it.
class ArtifactRegion : public engine::Component, public production::ICameraMagnet {
public:
    engine::Ref<engine::Object> lowerPivot;
    engine::Ref<engine::Object> referencePivot;
    engine::Ref<engine::Object> uiPivot;

    float Y() const override { return Owner().WorldPosition().y; }
    float Z() const { return Owner().WorldPosition().z; }
    void OnActive() override {}
    void OnInactive() override {}
};

} // namespace progression
