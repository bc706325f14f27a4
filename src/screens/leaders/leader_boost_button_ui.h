#pragma once

#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "production/mission/mission.h"

namespace ui {

/// Starts the boost of the leader in the hangar. It fills up while he rests, calls for a tap when he is
/// ready, and runs empty while his crew hurries.
class SuperWorkerBoostButtonUI : public engine::Component {
public:
    void Setup(production::Mission& itsMission);

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnEnable() override { EvaluateButtonState(); }

    engine::ui::Button& BoostButton() const { return *button; }

private:
    enum class Look { Ready, Active, Resting };

    void FollowLeader();
    void EvaluateButtonState();
    void Show(Look look);
    engine::Routine CountDown(Look look);

    engine::Ref<production::Mission> mission;
    engine::Ref<engine::ui::Button> button;
    engine::Ref<engine::ui::Box> ring;
    engine::Ref<engine::ui::Picture> icon;
    engine::Ref<engine::ui::Text> note;
    engine::Ref<engine::Object> glow;
    engine::Subscriptions leaderEvents;
    engine::RoutineHandle timer;
};

} // namespace ui
