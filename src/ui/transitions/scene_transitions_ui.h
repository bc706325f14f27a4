#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"

namespace ui {

/// The black cover between two scenes, or two things that fill the screen.
class SceneTransitionsUI : public engine::Component {
public:
    static constexpr double TransitionTime = 0.2;

    static SceneTransitionsUI* Current();
    /// Lets what now fills the screen appear out of the dark.
    static void Reveal();

    /// Uncovers it; when nothing covered it, from black all the same.
    void FadeOut();

    void Bind(engine::ui::Parts& parts) { parts.Bind("Fade", cover); }
    void OnCreate() override;
    void OnDestroy() override;

private:
    void TransitionTo(float alpha);
    engine::Routine Fade(float alpha);

    engine::Ref<engine::Object> cover;
    engine::RoutineHandle fading;
};

} // namespace ui
