#pragma once

#include "engine/scene/component.h"
#include "engine/ui/bar.h"
#include "engine/ui/parts.h"
#include "engine/ui/picture.h"
#include "engine/ui/text.h"
#include "production/mission/mission_end.h"
#include "screens/missions/reward_tag.h"

namespace ui {

/// The resource that the rocket has brought back, on its way to the next reward.
class EndGameResourceRewardUI : public engine::Component {
public:
    /// When the pay is the player's already.
    void Setup(const production::MissionPay& pay);
    engine::Routine Animate();

    void Bind(engine::ui::Parts& parts);

private:
    void ShowProgress(float amount);

    engine::Ref<engine::ui::Picture> picture;
    engine::Ref<engine::ui::Text> nameText;
    engine::Ref<engine::ui::Text> gain;
    engine::Ref<engine::ui::Bar> bar;
    engine::Ref<engine::ui::Text> amountText;
    engine::Ref<RewardTag> goalReward;

    int before = 0;
    int now = 0;
    int goal = 1;
};

} // namespace ui
