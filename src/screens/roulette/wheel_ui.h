#pragma once

#include "boosts/roulette/boost_roulette.h"
#include "engine/routine/routine.h"
#include "engine/ui/box.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "screens/roulette/prize_ui.h"
#include "screens/roulette/wheel_stop.h"

#include <array>
#include <optional>
#include <vector>

namespace ui {

/// The wheel itself: it turns until somebody stops it, and clicks past its pegs to the slice that was drawn.
class WheelUI : public engine::Component {
public:
    using Slices = std::vector<boosts::BoostRoulette::Slice>;
    void Fill(const Slices& slices);

    /// Lasts until it rests at that slice.
    engine::Routine Turn(int target);
    /// It turns by itself, and waits to be stopped.
    bool IsFree() const { return phase == Phase::Free; }
    void Stop();
    /// The slice gives its prize away, blinks and leaves the wheel, and the others close the gap.
    engine::Routine Award(int index);
    /// What lies on a slice.
    engine::Ref<engine::ui::Rect> PrizeOf(int index) const { return slices[index].prize; }

    void Bind(engine::ui::Parts& parts);
    void OnDisable() override;
    void OnPresent() override;

private:
    enum class Phase { Rest, Free, Braked };
    struct SliceParts {
        engine::Ref<engine::Object> whole;
        engine::Ref<engine::ui::Box> face;
        engine::Ref<engine::Object> light;
        engine::Ref<engine::ui::Box> glow;
        engine::Ref<engine::ui::Rect> end;
        engine::Ref<engine::ui::Rect> content;
        engine::Ref<engine::ui::Rect> prize;
        std::array<engine::Ref<engine::ui::Rect>, 2> trail;
        float start = 0; // degrees clockwise on the wheel
        float span = 0;
    };

    void Begin(Phase next);
    float TurnNow() const;
    void Place(SliceParts& slice, float start, float span) const;
    void ShowTurn(float turn, float speed);
    void Light(int index);
    void BendPointer(float turn, float speed, double seconds);

    engine::Ref<engine::ui::Rect> disc;
    engine::Ref<engine::ui::Picture> rim;
    engine::Ref<engine::ui::Rect> pointer;
    std::vector<SliceParts> slices;

    Phase phase = Phase::Rest;
    double phaseStart = 0;
    float turnedBefore = 0; // at the start of the phase
    std::optional<WheelStop> stop;
    engine::Signal braked;
    int drawn = 0;

    float shown = 0;
    double shownAt = 0;
    int lit = -1;
    float bend = 0;
    float bendSpeed = 0;
};

} // namespace ui
