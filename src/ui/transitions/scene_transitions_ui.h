#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"

namespace ui {

/// The dark cover between two scenes, or two things that fill the screen. There are two: one over everything,
/// and one beneath the HUD's counters and tabs.
class SceneTransitionsUI : public engine::Component {
public:
    static constexpr double TransitionTime = 0.2;

    bool belowHud = false;
    static void Describe(auto& self, auto& fields) { fields("belowHud", self.belowHud); }

    /// Lets what now fills the screen appear out of the dark.
    static void Reveal();
    /// The HUD stays as it is, if it is there.
    static void RevealBelowHud();

    void Bind(engine::ui::Parts& parts) { parts.Bind("Fade", cover); }
    void OnCreate() override;
    void OnDisable() override;

private:
    void FadeOut();
    engine::Routine Fade();

    engine::Ref<engine::Object> cover;
    engine::RoutineHandle fading;
};

} // namespace ui
