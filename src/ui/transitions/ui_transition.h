#pragma once

#include "engine/routine/routine.h"
#include "engine/scene/component.h"
#include "engine/ui/parts.h"

#include <functional>

namespace ui {

/// A panel that slides over the screen and on, while a carousel changes what it shows behind it.
class UITransition : public engine::Component {
public:
    static UITransition* Current();

    /// Calls back in the middle, when nothing can be seen. False, without a call, while one is in progress.
    bool Transition(bool movingRight, std::function<void()> midTransition);
    bool TransitionInProgress() const { return sliding.IsRunning(); }

    void Bind(engine::ui::Parts& parts) { parts.Bind("Cover", cover); }
    void OnCreate() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    engine::Routine Slide(float from, std::function<void()> midTransition);
    void Place(float x);

    engine::Ref<engine::Object> cover;
    engine::RoutineHandle sliding;
};

} // namespace ui
