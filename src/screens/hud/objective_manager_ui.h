#pragma once

#include "core/save/objective.h"
#include "engine/base/lock.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "screens/hud/tech_goal_ui.h"

namespace ui {

/// What the mission is about now: the goal's bar, and the launch button once the rocket is finished.
class ObjectiveManagerUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { noseInSight.End(); }

private:
    void Show(core::ObjectiveStateEnum state);
    void Launch() const;
    engine::Routine OfferLaunch();

    engine::Ref<TechGoalUI> goal;
    engine::Ref<engine::ui::Button> launch;
    engine::Ref<engine::Object> rewards;
    engine::RoutineHandle arriving;
    engine::Lock noseInSight;
};

} // namespace ui
