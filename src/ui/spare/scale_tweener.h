#pragma once

#include "engine/routine/routine.h"
#include "engine/ui/rect.h"

#include <cmath>
#include <numbers>
#include <vector>

namespace ui {

/// Lets elements swell and shrink together, again and again.
class ScaleTweener : public engine::Component {
public:
    std::vector<engine::Ref<engine::ui::Rect>> elements;
    float maxExpansionRate = 1.5f;
    float pulseSpeed = 1; // a second

    void Tween()
    {
        if (IsRunning()) {
            pulsing.Stop();
            pulsing = Start(Pulse());
        }
    }
    /// They keep the size that they have.
    void Stop() { pulsing.Stop(); }
    bool Active() const { return pulsing.IsRunning(); }

private:
    engine::Routine Pulse()
    {
        for (;;) {
            co_await engine::During{1.0 / pulseSpeed, [this](float share) {
                                        const float swell = std::sin(share * std::numbers::pi_v<float>);
                                        for (const auto& element : elements) {
                                            element->SetScale(1 + (maxExpansionRate - 1) * swell);
                                        }
                                    }};
        }
    }

    engine::RoutineHandle pulsing;
};

} // namespace ui
