#pragma once

#include "engine/ui/bar.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "foundation/number/number.h"

namespace ui {

/// How far the rocket is: what was earned for it, or in a season how many floors stand.
class TechGoalUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override { FollowMission(); }

private:
    void FollowMission();
    void Evaluate();
    void UpdateGoal(const foundation::Number& current, const foundation::Number& goal);
    void ShowComplete(bool complete);

    engine::Ref<engine::ui::Bar> bar;
    engine::Ref<engine::ui::Text> progress;
    engine::Ref<engine::Object> hint;
    engine::Ref<engine::ui::Text> tip;
    bool isComplete = false;
    engine::Subscriptions ofMission;
};

} // namespace ui
