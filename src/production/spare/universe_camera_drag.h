#pragma once

#include "production/camera/camera_drag.h"

namespace production {

/// For a map whose newcomers are to see only what lies above a height.
class UniverseCameraDrag : public CameraDrag {
public:
    void SetOriginalBounds(const CameraAreas& areas)
    {
        original = areas;
        SetBounds(areas);
    }
    void SetTutorialBounds(float lowest)
    {
        CameraAreas narrowed = original;
        narrowed.safe.min.y = lowest;
        SetBounds(narrowed);
        SetPosition({Position().x, lowest});
    }
    void LeaveTutorial() { SetBounds(original); }

private:
    CameraAreas original;
};

} // namespace production
