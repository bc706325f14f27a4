#pragma once

#include <vector>

namespace ui {

/// How a turning wheel comes to rest: friction slows it down, and each peg at the edge of a slice holds it
/// up, until one is hard to get over. Degrees, counted in the direction of its turn.
class WheelStop {
public:
    static constexpr float FreeSpeed = 600; // a second

    /// Begins at that turn with the free speed and ends with the slice under the pointer. The slices lie
    /// clockwise around the wheel, and it turns clockwise.
    WheelStop(float from, int slices, int target);

    double Seconds() const { return static_cast<double>(turns.size() - 1) * Step; }
    float At(double seconds) const;
    float Rest() const { return turns.back(); }

private:
    static constexpr double Step = 1 / 120.0;

    std::vector<float> turns; // one for each step
};

/// The slice under the pointer.
int SliceAt(float turn, int slices);

} // namespace ui
