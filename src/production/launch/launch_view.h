#pragma once

#include <glm/vec3.hpp>

namespace production {

/// From where a launch is seen, with the rocket in the picture from foot to nose. A small one is watched from
/// straight ahead. A tall one towers over a camera near its foot, until that flies up along the hull and
/// looks back down from the nose.
class LaunchView {
public:
    explicit LaunchView(float rocketHeight = 0);

    float FieldOfView() const;
    /// How many degrees the camera looks up, so many seconds after lift-off.
    float Pitch(float flying) const;
    /// Its place, from the rocket's foot. The rocket may look smaller than it does in flight.
    glm::vec3 Eye(float flying, float share = 1) const;
    /// Whether it is on its way to the nose: all that was left behind is out of the picture then.
    bool LeavesFoot(float flying) const;

    /// How far away the rocket would stand if it were seen from straight ahead.
    float Distance() const;
    /// How many times as large something is that grows with the rocket, by such a share for the tallest.
    float Grown(float by) const;

private:
    bool Towers() const;

    float height;
};

} // namespace production
