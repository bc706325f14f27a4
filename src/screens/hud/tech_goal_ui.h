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
    void OnEnable() override;
    void OnDisable() override { subscriptions.Clear(); }

    /// After another mission has begun.
    void Setup();

private:
    void Evaluate();
    void UpdateGoal(const foundation::Number& current, const foundation::Number& goal);
    void ShowComplete(bool complete);

    engine::Ref<engine::ui::Bar> bar;
    engine::Ref<engine::ui::Text> progress;
    engine::Ref<engine::Object> hint;
    bool isComplete = false;
};

} // namespace ui
