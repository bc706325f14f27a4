#include "screens/end_game/end_game_resource_reward_ui.h"

#include "core/by_type.h"
#include "economy/player/reward.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "progression/artifacts/artifact_objective_manager.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace ui {

REGISTER_COMPONENT(EndGameResourceRewardUI);

void EndGameResourceRewardUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("ResourcePicture", picture);
    parts.Bind("ResourceName", nameText);
    parts.Bind("ResourceGain", gain);
    parts.Bind("ResourceProgress", bar);
    parts.Bind("ResourceText", amountText);
    parts.Bind("GoalReward", goalReward);
}

void EndGameResourceRewardUI::Setup(const production::MissionPay& pay)
{
    const progression::ArtifactObjectiveManager& objectives =
        core::Get<progression::ArtifactObjectiveManager>();
    const progression::ArtifactResourceGoal& next = objectives.CurrentGoal(pay.resource);
    goal = std::max(1, next.goalValue);
    now = objectives.CurrentProgress(pay.resource);
    before = std::max(0, now - pay.resourceAmount);

    picture->SetSource(ResourcePicture(pay.resource));
    nameText->SetText(economy::ToLocalizedString(pay.resource));
    gain->SetText(fmt::format("+{}", pay.resourceAmount));
    goalReward->Show(economy::Reward(next.reward));
    bar->SetValue(static_cast<float>(before) / static_cast<float>(goal), true);
    engine::ui::ApplyStyle(bar->Owner(), "blueFace");
    ShowProgress(static_cast<float>(before));
}

void EndGameResourceRewardUI::ShowProgress(float amount)
{
    const int shown = static_cast<int>(amount);
    amountText->SetText(fmt::format("{} / {}", shown, goal));
    if (shown >= goal) {
        engine::ui::ApplyStyle(bar->Owner(), "greenFace"); // as among the supplies, where the reward waits
    }
}

engine::Routine EndGameResourceRewardUI::Animate()
{
    bar->SetValue(static_cast<float>(now) / static_cast<float>(goal));
    co_await engine::During{0.5,
                            [this](float at) { ShowProgress(std::lerp(float(before), float(now), at)); }};
}

} // namespace ui
