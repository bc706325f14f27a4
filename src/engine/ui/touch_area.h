#pragma once

#include "engine/event/event.h"
#include "engine/input/touch.h"
#include "engine/ui/rect.h"

namespace engine::ui {

/// Draws nothing and takes touches: a larger area around a small sign, or the whole screen behind a popup.
class TouchArea : public Part, public input::TouchHandler {
public:
    Event<> OnClick;

    bool CatchesTouch() const override { return true; }
    void OnTap(input::Touch&) override { OnClick(); }
};

} // namespace engine::ui
