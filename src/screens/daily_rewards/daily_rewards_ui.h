#pragma once

#include "engine/routine/routine.h"
#include "engine/ui/parts.h"
#include "screens/daily_rewards/daily_reward_card.h"

#include <vector>

namespace ui {

/// The calendar of daily rewards: a card for each day of the table, larger ones at the end of a week. A tap
/// on today's takes it.
class DailyRewardsUI : public engine::Component {
public:
    void Bind(engine::ui::Parts& parts) { parts.Bind("Days", days); }
    void OnEnable() override;
    void OnDisable() override { subscriptions.Clear(); }

private:
    void MakeCards();
    void Refresh();
    engine::Routine WaitForReward();
    static void Collect(const DailyRewardCard& card);

    engine::Ref<engine::Object> days;
    std::vector<engine::Ref<DailyRewardCard>> cards;
    engine::RoutineHandle waiting;
};

} // namespace ui
