#pragma once

#include "engine/base/event.h"
#include "engine/ui/rect.h"
#include "engine/ui/touch.h"

namespace engine::ui {

/// Draws nothing and takes touches: a larger area around a small sign, or the whole screen behind a popup.
class TouchArea : public Part, public input::TouchHandler {
public:
    Event<> OnClick;

    bool CatchesTouch() const override { return true; }
    void OnTap(input::Touch&) override { OnClick(); }
};

} // namespace engine::ui
