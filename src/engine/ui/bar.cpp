/*
 * Draws a progress bar and moves its fill. A setter clamps and stores the target, and the drawn
 * amount follows, either at once or through a routine that rewrites it step by step and marks the
 * part as changed. Draw reads the drawn amount, which differs from the target while a run is under
 * way. Stopping the old run before a new one starts keeps two from writing the same amount.
 */
#include "engine/ui/bar.h"

#include "engine/animation/easing.h"
#include "engine/ui/painter.h"

#include <algorithm>

namespace engine::ui {

namespace {
constexpr double RunSeconds = 0.3;
}

void Bar::Refresh()
{
    shown = value;
    MarkChanged();
}

void Bar::SetValue(float to, bool atOnce)
{
    to = std::clamp(to, 0.0f, 1.0f);
    // The same target leaves a run under way alone, but with atOnce it still cuts the run short.
    if (to == value && !atOnce) {
        return;
    }
    value = to;
    moving.Stop();
    if (atOnce || !IsRunning()) {
        Refresh();
        return;
    }
    // Starts from what is drawn now, so a target changed midway causes no jump.
    moving = Start(Run(shown, value, RunSeconds));
}

void Bar::StartAnew(float to)
{
    value = std::clamp(to, 0.0f, 1.0f);
    moving.Stop();
    if (!IsRunning()) {
        Refresh();
        return;
    }
    moving = Start([this]() -> Routine {
        co_await Run(shown, 1, RunSeconds / 2);
        co_await Run(0, value, RunSeconds);
    });
}

Routine Bar::Run(float from, float to, double seconds)
{
    co_await During{seconds, [this, from, to](float share) {
                        shown = from + (to - from) * ease::OutCubic(share);
                        MarkChanged();
                    }};
}

void Bar::SetPreview(float to)
{
    previewValue = std::clamp(to, 0.0f, 1.0f);
    MarkChanged();
}

void Bar::OnDisable()
{
    Part::OnDisable();
    // A run cut off midway would otherwise leave its half-way amount behind.
    shown = value;
}

void Bar::Draw(Painter& painter) const
{
    const glm::vec2 size = Area().SettledSize();
    BoxLook around = well;
    if (around.edge.a == 0) {
        around.edge = painter.brush.ink;
    }
    painter.Box(around, {0, 0}, size);
    const glm::vec2 corner(well.border + inset);
    const glm::vec2 whole = size - 2.0f * corner;
    // The least of it is round: anything narrower would stick out of the well's round end.
    const float least = std::min({2 * fill.radius, whole.x, whole.y});
    constexpr float seen = 0.01f; // less counts as nothing, as "0%" does
    const auto draw = [&](const BoxLook& look, float share) {
        if (share >= seen) {
            // With a radius of 10 and 200 units of room, a share of 0.05 gives 10, which is raised
            // to 20.
            painter.Box(look, corner, {std::max(whole.x * share, least), whole.y});
        }
    };
    BoxLook behind = preview;
    behind.radius = fill.radius;
    draw(behind, previewValue);
    draw(fill, shown);
}

} // namespace engine::ui
