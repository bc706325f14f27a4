#pragma once

#include "economy/player/rewards.h"
#include "engine/ui/button.h"
#include "engine/ui/parts.h"
#include "engine/ui/text.h"
#include "ui/feedback/item_icon.h"
#include "ui/widgets/timer_text.h"

namespace ui {

/// One day of the reward calendar.
class DailyRewardCard : public engine::Component {
public:
    enum class State { Past, Ready, Next, Future }; // Next: it opens at midnight

    /// Ends a week.
    bool isWeek = false;

    /// How far its words make way for the button.
    float rise = 0;

    static void Describe(auto& self, auto& fields)
    {
        fields("isWeek", self.isWeek);
        fields("rise", self.rise);
    }
    void Bind(engine::ui::Parts& parts);

    void Setup(const economy::DailyReward& reward);
    void SetState(State to);
    engine::ui::Button& Card() const { return *Owner().Get<engine::ui::Button>(); }

private:
    const char* look = "dayCard";
    bool isChest = false; // its name is long, and its picture tells enough

    engine::Ref<engine::ui::Text> day;
    engine::Ref<engine::Object> prize;
    engine::Ref<ItemIcon> icon;
    engine::Ref<engine::Object> words;
    engine::Ref<engine::ui::Text> name;
    engine::Ref<engine::Object> taken;
    engine::Ref<engine::Object> collect;
    engine::Ref<TimerText> timer;
};

} // namespace ui
