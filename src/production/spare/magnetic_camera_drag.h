#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "engine/ui/touch.h"

#include <cstddef>
#include <vector>

namespace production {

/// A place that a camera is drawn to.
class ICameraMagnet {
public:
    virtual ~ICameraMagnet() = default;
    virtual float Y() const = 0;
    virtual void OnActive() {}
    virtual void OnInactive() {}
};

/// Moves the camera beside it from one magnet to the next. A swipe up goes to the one before, a
/// swipe down to the one after, and a tap near an end of the screen goes that way too.
class MagneticCameraDrag : public engine::Component {
public:
    engine::Event<ICameraMagnet&> OnTargetMagnetChange;

    /// Lowest first; they must outlive this component.
    void SetMagnets(std::vector<ICameraMagnet*> all);
    void MoveUp() { SetCurrent(static_cast<int>(current) + 1); }
    void MoveDown() { SetCurrent(static_cast<int>(current) - 1); }
    void SetCurrent(int index);
    std::size_t Current() const { return current; }

    void OnCreate() override;
    void OnUpdate() override;

private:
    void HandleEnd(const engine::input::Touch& touch);

    std::vector<ICameraMagnet*> magnets;
    std::size_t current = 0;
    float start = 0;
    double since = 0;
};

} // namespace production
