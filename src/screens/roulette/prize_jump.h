#pragma once

#include "boosts/roulette/roulette_prize.h"
#include "engine/routine/routine.h"
#include "engine/ui/parts.h"
#include "screens/roulette/prize_ui.h"

namespace ui {

/// The wheel's great moment: what was won jumps out of its slice, shines before the wheel, and flies to where
/// the player's prizes gather.
class PrizeJump : public engine::Component {
public:
    /// Lasts until it has arrived.
    engine::Routine Fly(boosts::RoulettePrize prize, engine::Ref<engine::ui::Rect> slice,
                        engine::Ref<engine::ui::Rect> chip);

    void Bind(engine::ui::Parts& parts);

private:
    engine::Ref<PrizeUI> shown;
    engine::Ref<engine::Object> light;
};

} // namespace ui
