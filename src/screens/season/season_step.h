#pragma once

#include "core/save/reward_models.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "ui/feedback/item_icon.h"

namespace ui {

/// One prize of a season's two tracks.
class SeasonPrize : public engine::Component {
public:
    void Setup(const core::GenericRewardModel& prize);

    struct Look {
        bool isNow = false;
        bool isCollected = false;
        bool isLocked = false; ///< for want of the pass
    };
    void Show(const Look& look);

    void Bind(engine::ui::Parts& parts);

private:
    engine::Ref<ItemIcon> item;
    engine::Ref<engine::ui::Text> amount;
    engine::Ref<engine::Object> tick;
    engine::Ref<engine::Object> padlock;
};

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
