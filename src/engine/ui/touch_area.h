#pragma once

#include "engine/base/event.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect.h"
#include "engine/ui/touch.h"

namespace engine::ui {

/// Draws nothing and takes touches: a larger area around a small sign, or the whole screen behind a popup.
/// Taps that come a moment too late for the latter reach nothing beneath it.
class TouchArea : public Part, public input::TouchHandler {
public:
    Event<> OnClick;

    bool CatchesTouch() const override { return true; }
    void OnTap(input::Touch&) override { OnClick(); }
    void OnDisable() override
    {
        Part::OnDisable();
        const glm::vec2 size = Area().SettledSize();
        if (size.x >= ScreenSize.x && size.y >= ScreenSize.y) {
            input::Touches::Get().Uncover(Owner());
        }
    }
};

} // namespace engine::ui
