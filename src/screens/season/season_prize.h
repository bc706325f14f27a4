#pragma once

#include "core/save/reward_models.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_area.h"
#include "ui/feedback/item_icon.h"

#include <string>

namespace ui {

/// One prize of a season's two tracks.
class SeasonPrize : public engine::Component {
public:
    void Setup(const core::GenericRewardModel& prize);

    struct Look {
        bool isNow = false;
        bool isCollected = false;
        bool isForPass = false;
        bool isLocked = false; ///< for want of the pass
    };
    void Show(const Look& look);

    /// For players who ask, by a touch.
    struct Words {
        std::string name;
        std::string description;
    };
    Words Explain() const;
    engine::ui::TouchArea& Area() const { return *area; }

    void Bind(engine::ui::Parts& parts);

private:
    std::string AmountText() const;

    engine::Ref<ItemIcon> item;
    engine::Ref<engine::ui::Text> amount;
    engine::Ref<engine::Object> tick;
    engine::Ref<engine::Object> padlock;
    engine::Ref<engine::ui::TouchArea> area;
    core::GenericRewardModel reward;
};

} // namespace ui
