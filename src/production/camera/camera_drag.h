#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "production/camera/camera_bounds.h"

#include <glm/vec2.hpp>

namespace engine {
class Camera;
namespace input {
struct Touch;
}
} // namespace engine

namespace production {

/// Lets a finger drag the camera beside it over the scene. What lies under the finger stays there; let go,
/// the camera glides on, and from outside its area it springs back.
class CameraDrag : public engine::Component {
public:
    bool verticalDrag = true;
    bool horizontalDrag = false;
    float friction = 0.9f; // what a sixtieth of a second leaves of the speed
    float returnToSafeAreaTime = 0.4f;

    void SetBounds(const CameraAreas& to) { areas = to; }
    const CameraAreas& Bounds() const { return areas; }

    /// Follows a finger that came down on something else.
    void TakeOver(const engine::input::Touch& touch);

    void SetPosition(glm::vec2 to);
    void MoveToTop() { SetPosition(areas.safe.max); }
    void MoveToMiddle() { SetPosition(areas.safe.Center()); }
    void MoveToBot() { SetPosition(areas.safe.min); }
    glm::vec2 Position() const;
    float UnitsPerCanvasUnit() const;

    /// Glides there without the player's hand. The longer the duration, the softer.
    engine::RoutineHandle AnimateToPosition(glm::vec2 to, float duration, bool enableDragOnEnd = true);
    void StopAnimating() { animation.Stop(); }

    /// Goes back to where it may stay in so many seconds, unless a finger takes it over.
    void Return(float seconds) { returnTime = seconds; }

    void OnEnable() override;
    void OnUpdate() override;

private:
    const engine::input::Touch* FindTouch();
    void Place(glm::vec2 at);
    glm::vec2 KeepFixedAxes(glm::vec2 to) const;
    engine::Routine Glide(glm::vec2 to, float duration, bool enableDragOnEnd);

    CameraAreas areas;
    engine::RoutineHandle animation;
    glm::vec2 velocity{0};
    glm::vec2 pressedAt{0}; // on the canvas
    glm::vec2 cameraAtPress{0};
    float returnTime = 0;
    int finger = -1;
};

} // namespace production
