#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/button.h"
#include "engine/ui/touch.h"

namespace ui {

/// Lets the button beside it act again and again while a finger rests on it. A short tap stays the button's
/// own click; after a hold there is none.
class ButtonClickRepeater : public engine::Component, public engine::input::TouchHandler {
public:
    engine::Event<> OnRepeatClick;
    engine::Event<> OnRepeatClickEnd;

    /// Off: a hold is a slow tap.
    bool repeats = true;
    float startDelay = 0.5f; ///< seconds before the first repeat
    float interval = 0.1f;   ///< between the others

    static void Describe(auto& self, auto& fields)
    {
        fields("repeats", self.repeats);
        fields("startDelay", self.startDelay);
        fields("interval", self.interval);
    }

    bool IsRepeating() const { return repeating; }

    void OnCreate() override;
    void OnDisable() override { End(); }
    void OnPress(engine::input::Touch&) override;
    void OnLeave(engine::input::Touch& touch) override { OnRelease(touch); }
    void OnRelease(engine::input::Touch& touch) override;

private:
    engine::Routine Repeat();
    void End();

    engine::Ref<engine::ui::Button> button;
    engine::RoutineHandle holding;
    bool repeating = false;
    bool hasRepeated = false; // since the finger came down
};

} // namespace ui
