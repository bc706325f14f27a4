#pragma once

#include "engine/base/event.h"
#include "engine/scene/object.h"
#include "production/spare/magnetic_camera_drag.h"

namespace progression {

/// A region of the galaxy, for a camera that is drawn from one to the next.
class GalaxyRegion : public engine::Component, public production::ICameraMagnet {
public:
    engine::Event<GalaxyRegion&, bool> OnCameraOverRegionChange;

    int regionId = 0;
    engine::Ref<engine::Object> ufoPivots;

    bool CameraOverRegion() const { return cameraOverRegion; }

    float Y() const override { return Owner().WorldPosition().y; }
    void OnActive() override { Change(true); }
    void OnInactive() override { Change(false); }

private:
    void Change(bool isOver)
    {
        cameraOverRegion = isOver;
        OnCameraOverRegionChange(*this, isOver);
    }

    bool cameraOverRegion = false;
};

} // namespace progression
