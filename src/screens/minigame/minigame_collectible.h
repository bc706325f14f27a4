#pragma once

#include "engine/ui/box.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/touch.h"

namespace ui {

/// A mishap of the flight with a reward in it: tapped often enough before its time is up, it pays.
class MinigameCollectible : public engine::Component, public engine::input::TouchHandler {
public:
    static constexpr int MinimumTaps = 7;
    static constexpr int MaximumTaps = 12;
    static constexpr float LifeTimeSeconds = 3;

    /// Once, when it ends: whether it was completed.
    engine::Event<bool> OnCollectibleExpired;

    void Bind(engine::ui::Parts& parts);
    void OnPresent() override;

    /// Appears somewhere in the area around it, worth so much Space Cash.
    void Setup(int itsReward);
    void ClickCollectible();
    bool HasExpired() const { return expired; }
    /// Every finger counts, from the moment at which it comes down.
    void OnPress(engine::input::Touch&) override { ClickCollectible(); }

private:
    engine::Routine Live();
    engine::Routine ShowTap();
    engine::Routine Leave(bool completed);
    void End(bool completed);

    engine::Ref<engine::ui::Rect> body;
    engine::Ref<engine::ui::Box> timeRing;
    engine::Ref<engine::ui::Box> tapRing;
    engine::Ref<engine::ui::Picture> prize;
    engine::Ref<engine::Object> tapHint;
    engine::Ref<engine::Object> amount;
    engine::RoutineHandle bouncing;

    int currentTaps = 0;
    int targetTaps = MinimumTaps;
    int reward = 0;
    double born = 0;
    float shownTaps = 0;
    bool expired = false;
};

} // namespace ui
