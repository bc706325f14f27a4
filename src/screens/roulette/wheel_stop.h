#pragma once

namespace ui {

/// How a turning wheel comes to rest: it makes three turns and what is missing to the slice that was drawn,
/// slower and slower. Degrees, counted in the direction of its turn.
class WheelStop {
public:
    static constexpr float FreeSpeed = 720; // a second

    /// Begins at that turn with the free speed and ends with the slice under the pointer, which stands over
    /// it at that share of its width. The slices lie clockwise around the wheel, and it turns clockwise.
    WheelStop(float from, int slices, int target, float within);

    static double Seconds();
    float At(double seconds) const;
    float Rest() const { return start + way; }

private:
    float start;
    float way;
};

/// The slice under the pointer.
int SliceAt(float turn, int slices);

} // namespace ui
