#pragma once

#include "boosts/roulette/roulette_prize.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"

namespace ui {

/// Shows what the wheel gives: a factor with its time, or a thing with its number.
class PrizeUI : public engine::Component {
public:
    void Show(const boosts::RoulettePrize& prize);

    void Bind(engine::ui::Parts& parts);

private:
    engine::Ref<engine::Object> thing;
    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> factor;
    engine::Ref<engine::ui::Text> amount;
};

} // namespace ui
