#pragma once

#include "engine/routine/routine.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/touch.h"

#include <glm/vec2.hpp>

namespace devtools {

/// A small window that tells the frames a second. It can be dragged out of the way.
class FrameCounter : public engine::Component, public engine::input::TouchHandler {
public:
    /// There is one at a time.
    static void Show();

    void Bind(engine::ui::Parts& parts) { parts.Bind("Rate", rate); }
    void OnEnable() override { Start(Measure()); }
    bool WantsDrag(const engine::input::Touch&) const override { return true; }
    void OnDrag(engine::input::Touch& touch) override;

private:
    engine::Routine Measure();

    engine::Ref<engine::ui::Text> rate;
};

} // namespace devtools
