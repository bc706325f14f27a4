#include "engine/ui/slider.h"

#include "engine/ui/painter.h"

#include <algorithm>
#include <cmath>

namespace engine::ui {

void Slider::SetValue(float to)
{
    if (step > 0) {
        to = low + std::round((to - low) / step) * step;
    }
    value = std::clamp(to, low, high);
    MarkChanged();
}

void Slider::Follow(const input::Touch& touch)
{
    const Affine here = Area().ToCanvas();
    if (!Area().IsInteractableHere() || !here.IsInvertible()) {
        return;
    }
    // The knob's middle runs between half its size from either end.
    const glm::vec2 size = Area().Size();
    const float share = ((here.Inverse() * touch.at).x - size.y / 2) / std::max(size.x - size.y, 1.0f);
    const float before = value;
    SetValue(low + (high - low) * std::clamp(share, 0.0f, 1.0f));
    if (value != before) {
        OnChange(value);
    }
}

void Slider::Draw(Painter& painter) const
{
    const glm::vec2 size = Area().SettledSize();
    const float share = high > low ? (value - low) / (high - low) : 0;
    const float knobAt = (size.x - size.y) * share;
    const glm::vec2 corner(0, (size.y - thickness) / 2);
    BoxLook drawn = track;
    drawn.radius = thickness / 2;
    painter.Box(drawn, corner, {size.x, thickness});
    BoxLook filled;
    filled.face = fillFace;
    filled.radius = thickness / 2;
    const float border = track.border;
    painter.Box(filled, corner + border, {knobAt + size.y / 2, thickness - 2 * border});
    BoxLook round = knob;
    round.radius = size.y / 2;
    painter.Box(round, {knobAt, 0}, glm::vec2(size.y));
}

} // namespace engine::ui
