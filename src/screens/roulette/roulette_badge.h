#pragma once

#include "engine/base/event.h"
#include "engine/base/lock.h"
#include "engine/routine/routine.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"

namespace ui {

/// The wheel's badge at the edge of the hangar, there while it can be turned. Now and then it wakes up and
/// slides its label out.
class RouletteNotificationBadge : public engine::Component {
public:
    /// Out of sight while somebody holds one; it calls the player as it comes back.
    engine::LockSet hidden;
    /// It stays awake while somebody speaks of it.
    engine::LockSet calling;
    /// Shows it if the player knows the wheel, and can turn it. It calls him after a while, or at once.
    void Evaluate(bool callsAtOnce = false);

    engine::ui::Button& Button() const { return *button; }

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override { Evaluate(); }

private:
    engine::Routine Remind(double delay);
    engine::Routine Fade(float to);
    engine::Routine Slide(float from, float to);
    engine::Routine Expand();
    engine::Routine Shrink();

    engine::Ref<engine::Object> whole;
    engine::Ref<engine::ui::Button> button;
    engine::Ref<engine::ui::Rect> label;
    engine::RoutineHandle reminding;
};

} // namespace ui
