#include "ui/widgets/button_click_repeater.h"

#include "engine/scene/object.h"
#include "engine/ui/registry.h"

#include <utility>

namespace ui {

REGISTER_COMPONENT(ButtonClickRepeater);

void ButtonClickRepeater::OnCreate()
{
    button = Owner().Get<engine::ui::Button>();
}

void ButtonClickRepeater::OnPress(engine::input::Touch&)
{
    End();
    hasRepeated = false;
    if (repeats && button->Area().IsInteractableHere()) {
        holding = Start(Repeat());
    }
}

engine::Routine ButtonClickRepeater::Repeat()
{
    co_await engine::Seconds{startDelay};
    while (button->Area().IsInteractableHere()) {
        repeating = hasRepeated = true;
        OnRepeatClick();
        // Each purchase is seen as a small press of its own.
        button->ShowPressed(false);
        co_await engine::Seconds{interval / 2};
        button->ShowPressed(true);
        co_await engine::Seconds{interval / 2};
    }
    button->ShowPressed(false);
    End();
}

void ButtonClickRepeater::OnRelease(engine::input::Touch& touch)
{
    if (hasRepeated) {
        touch.UseClick();
    }
    End();
}

void ButtonClickRepeater::End()
{
    holding.Stop();
    if (std::exchange(repeating, false)) {
        OnRepeatClickEnd();
    }
}

} // namespace ui
