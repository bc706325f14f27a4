#include "engine/ui/toggle.h"

#include "engine/animation/easing.h"
#include "engine/ui/painter.h"

namespace engine::ui {

void Toggle::Refresh()
{
    shown = on ? 1 : 0;
    MarkChanged();
}

void Toggle::SetOn(bool to)
{
    if (on == to) {
        return;
    }
    on = to;
    moving.Stop();
    if (!IsRunning()) {
        Refresh();
        return;
    }
    moving = Start([this, from = shown]() -> Routine {
        co_await During{0.16, [this, from](float share) {
                            shown = from + ((on ? 1.0f : 0.0f) - from) * ease::OutCubic(share);
                            MarkChanged();
                        }};
    });
}

void Toggle::OnTap(input::Touch&)
{
    SetOn(!on);
    OnChange(on);
}

void Toggle::OnDisable()
{
    Part::OnDisable();
    shown = on ? 1 : 0;
}

void Toggle::Draw(Painter& painter) const
{
    const glm::vec2 size = Area().SettledSize();
    BoxLook drawn = track;
    drawn.edge = painter.brush.ink;
    if (shown > 0.5f) {
        drawn.face = onFace;
    }
    painter.Box(drawn, {0, 0}, size);
    const glm::vec2 side(size.y - 2 * track.border);
    BoxLook round = knob;
    round.radius = side.x / 2;
    painter.Box(round, {track.border + (size.x - 2 * track.border - side.x) * shown, track.border}, side);
}

} // namespace engine::ui
