/*
 * Puts its element at the target's canvas position plus the offset whenever it is presented, and
 * switches itself off once the target is gone.
 */
#include "engine/spare/ui_anchor.h"

#include "engine/ui/registry.h"

namespace engine::ui {

REGISTER_COMPONENT(UIAnchor);

void UIAnchor::SetTarget(Object* to)
{
    target = to ? to->rect : nullptr;
    SetEnabled(static_cast<bool>(target));
    if (IsRunning()) {
        // Moves at once, not only at the next present.
        OnPresent();
    }
}

void UIAnchor::OnPresent()
{
    if (!target) {
        SetEnabled(false);
        return;
    }
    Area().SetCanvasPosition(target->CanvasPosition() + offset);
}

} // namespace engine::ui
