#pragma once

#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "screens/season/season_prize.h"

namespace ui {

/// A storey of a season's rocket, with what it brings on both sides.
class SeasonStep : public engine::Component {
public:
    /// Steps count from 0; the last one is the payload.
    void Setup(int itsStep, int count, const core::GenericRewardModel& free,
               const core::GenericRewardModel& paid);
    void Show(int done, bool hasPass);
    /// It is the next one to be built.
    bool IsNow() const { return isNow; }

    void Bind(engine::ui::Parts& parts);

private:
    engine::Ref<engine::ui::Picture> part;
    engine::Ref<engine::ui::Picture> plates;
    engine::Ref<engine::Object> scaffold;
    engine::Ref<engine::ui::Text> number;
    engine::Ref<engine::Object> badge;
    engine::Ref<engine::Object> free;
    engine::Ref<engine::Object> paid;
    engine::Ref<SeasonPrize> prizes[2];
    int step = 0;
    int last = 0;
    bool isNow = false;
};

} // namespace ui
