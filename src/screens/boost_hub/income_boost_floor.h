#pragma once

#include "engine/routine/routine.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/touch.h"
#include "production/mission/mission.h"
#include "ui/feedback/item_icon.h"

namespace ui {

/// The display on top of the tower: shows the boosts that run, or asks for a battery. A tap opens the hub.
class IncomeBoostFloor : public engine::Component, public engine::input::TouchHandler {
public:
    /// Hangs it up on the tower's top.
    static IncomeBoostFloor& Make(engine::Object& towerTop, production::Mission& mission);

    engine::Event<> OnClick;

    void Bind(engine::ui::Parts& parts);
    void OnCreate() override;
    void OnTap(engine::input::Touch&) override { OnClick(); }

    /// Decides whether it is there.
    void Setup();
    bool IsVisible() const { return Owner().IsActiveSelf(); }

private:
    bool MainWorkstationsLocked() const;
    void UpdateStatus();

    engine::Ref<production::Mission> mission;
    engine::Ref<engine::Object> active;
    engine::Ref<engine::Object> inactive;
    engine::Ref<engine::Object> light; // while a boost runs
};

/// The total multiplier, the time until it shrinks, and the running boosts one after the other.
class IncomeBoostFloorStateActive : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnEnable() override { Setup(); }
    void Setup();

private:
    engine::Routine CountDown();
    engine::Routine Carousel();
    engine::Routine Slide(float from, float to);

    engine::Ref<engine::ui::Text> multiplierText;
    engine::Ref<engine::ui::Text> durationText;
    engine::Ref<ItemIcon> icon;
    engine::RoutineHandle timer;
    engine::RoutineHandle carousel;
};

/// An empty battery that blinks; in turn with a full one, if the player has any.
class IncomeBoostFloorStateInactive : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts);
    void OnEnable() override { Start(Animate()); }

private:
    engine::Routine Animate();
    engine::Routine ShowInactive(bool fades);
    engine::Routine ShowAvailable();

    engine::Ref<engine::ui::Rect> inactiveBoostIcon;
    engine::Ref<engine::ui::Rect> batteriesAvailableIcon;
};

} // namespace ui
