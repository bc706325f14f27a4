#pragma once

#include "engine/routine/routine.h"
#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"

namespace ui {

/// While the dog's boost runs, the edges of the hangar glow, and a badge counts its seconds down.
class InstantBoostFeedback : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override { Evaluate(); }

private:
    void Evaluate();
    engine::Routine CountDown();

    engine::Ref<engine::Object> glow;
    engine::Ref<engine::ui::Button> badge;
    engine::Ref<engine::ui::Box> ring;
    engine::Ref<engine::ui::Text> secondsLeft;
    engine::RoutineHandle counting;
};

} // namespace ui
