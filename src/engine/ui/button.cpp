/*
 * Turns touches into a sinking box, clicks and refusals. Press, return, leave and release go
 * through ShowPressed, which moves the depth from where it stands to its end and hands the steps
 * to Sink. Brightness follows the interactable state and the locks. A tap on a button that is
 * switched off starts the refusal routine and fires both refusal events.
 */
#include "engine/ui/button.h"

#include "engine/animation/easing.h"
#include "engine/ui/box.h"
#include "engine/ui/motion.h"

namespace engine::ui {

Event<>& Button::OnAnyRefused()
{
    static Event<> event;
    return event;
}

void Button::OnAttach()
{
    Part::OnAttach();
    subscriptions += Area().locks.OnChange().Subscribe([this] { ShowUsable(); });
}

void Button::SetInteractable(bool to)
{
    if (to != IsInteractable()) {
        Area().SetInteractable(to);
        ShowUsable();
    }
}

void Button::ShowUsable() const
{
    Area().SetLight(IsInteractable() && !Area().locks.IsHeld() ? 1 : offLight);
}

void Button::Sink(float to) const
{
    Area().SetShift({0, -to});
    if (Box* box = Owner().Get<Box>()) {
        box->look.pressed = to;
        box->Refresh();
    }
}

void Button::Refresh()
{
    sunk = pressed ? depth : 0;
    Sink(sunk);
}

void Button::ShowPressed(bool to)
{
    if (pressed == to) {
        return;
    }
    pressed = to;
    moving.Stop();
    // Let go midway, it comes back from the depth reached, not from the full one.
    const float from = sunk;
    const float end = to ? depth : 0;
    const auto show = [this, from, end](float share) {
        // The flag already holds the new state here: going down slows to a stop, coming up
        // overshoots a little.
        sunk = from + (end - from) * (pressed ? ease::OutQuad(share) : ease::OutBack(share));
        Sink(sunk);
    };
    if (IsRunning()) {
        moving = Start([show, length = to ? 0.06 : 0.16]() -> Routine { co_await During{length, show}; });
    } else {
        show(1);
    }
}

void Button::OnDisable()
{
    Part::OnDisable();
    pressed = false;
    sunk = 0;
    Sink(0);
}

void Button::OnPress(input::Touch&)
{
    if (Area().IsInteractableHere()) {
        ShowPressed(true);
    }
}

void Button::OnReturn(input::Touch& touch)
{
    if (!touch.clickUsed) {
        OnPress(touch);
    }
}

void Button::OnRelease(input::Touch& touch)
{
    ShowPressed(false);
    const bool isTap = touch.phase == input::Phase::Ended && !touch.dragged && !touch.clickUsed;
    const Rect* around = Area().Parent();
    // Stays silent under a held lock, during a refusal still running, or when what lies around it
    // is switched off too.
    if (isTap && !IsInteractable() && offLight < 1 && !Area().locks.IsHeld() && !refusing &&
        (!around || around->IsInteractableHere())) {
        refusing = Start(Refuse(Area()));
        OnRefused();
        OnAnyRefused()();
    }
}

void Button::OnTap(input::Touch&)
{
    OnClick();
}

} // namespace engine::ui
