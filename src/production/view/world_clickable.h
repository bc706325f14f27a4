#pragma once

#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "engine/ui/touch.h"

namespace production {

/// A thing in the world that can be tapped, wherever its collider is. A press that became a drag of the
/// camera doesn't count.
class WorldClickable : public engine::Component, public engine::input::TouchHandler {
public:
    engine::Event<> OnClick;
    bool interactable = true;

    /// As if it had been tapped, also while it can't be.
    void Click()
    {
        OnPointerClick();
        OnClick();
    }
    void OnTap(engine::input::Touch& touch) override
    {
        if (interactable && !touch.dragged) {
            Click();
        }
    }

protected:
    virtual void OnPointerClick() {}
};

} // namespace production
