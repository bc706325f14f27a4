/*
 * Shows a draggable frame rate that is measured anew about every half second. Show puts the window
 * under the persistent root unless one is there already. Enabling it starts an endless routine
 * that counts frames between two readings of the clock and colours the result.
 */
#include "devtools/options/frame_counter.h"

#include "engine/scene/world.h"
#include "engine/ui/registry.h"
#include "engine/ui/templates.h"

#include <fmt/format.h>

namespace devtools {

REGISTER_COMPONENT(FrameCounter);

namespace {

constexpr engine::RealSeconds Period{0.5};
constexpr engine::Colour Good = engine::Colour::Hex(0x00FF00);
constexpr engine::Colour Poor = engine::Colour::Hex(0xFF0000);
constexpr engine::Colour Hopeless = engine::Colour::Hex(0xFFEB04);

} // namespace

void FrameCounter::Show()
{
    engine::Object& root = engine::World::Current().Persistent();
    if (!root.Find<FrameCounter>()) {
        engine::ui::Templates::Make("ui/developer/frame_counter", &root);
    }
}

void FrameCounter::OnDrag(engine::input::Touch& touch)
{
    engine::ui::Rect& window = *Owner().rect;
    window.SetPosition(window.Place().position + touch.moved);
}

engine::Routine FrameCounter::Measure()
{
    const engine::Clock& clock = engine::World::Current().Time();
    for (;;) {
        const std::uint64_t frame = clock.Frame();
        const double since = clock.RealTime();
        co_await Period;
        // Divided by the time that really passed, since the wait can end later than asked: 20
        // frames in 0.5 seconds are 40, but in 0.52 about 38.5. Real time is used for both
        // readings.
        const double frames = static_cast<double>(clock.Frame() - frame) / (clock.RealTime() - since);
        rate->SetText(fmt::format("{:.1f} FPS", frames));
        // Exactly 30 is still Good, and exactly 10 is already Hopeless.
        rate->SetColour(frames >= 30 ? Good : frames > 10 ? Poor : Hopeless);
    }
}

} // namespace devtools
