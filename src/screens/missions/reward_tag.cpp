/*
 * Shows a reward as a picture and an amount, where a box of leader cards counts as the cards in
 * it.
 */
#include "screens/missions/reward_tag.h"

#include "engine/ui/registry.h"
#include "shop/chest_shop.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(RewardTag);

void RewardTag::Bind(engine::ui::Parts& parts)
{
    parts.Bind("RewardPicture", picture);
    parts.Bind("RewardAmount", amount);
}

void RewardTag::Show(const economy::Reward& reward)
{
    const auto* item = reward.As<core::ItemRewardModel>();
    // A box of leader cards promises as many as it will hold.
    const int cards =
        item && item->itemId.starts_with("missions_cards") ? shop::ContentsOf(item->itemId).cards : 0;
    // Other rewards, and boxes without cards, have 0 here and show themselves: 5 cards in a box
    // read "+5", 5 of something else "x5".
    picture->SetSource(cards > 0 ? "3d/leader_cards" : RewardPicture(reward));
    amount->SetText(cards > 0 ? fmt::format("+{}", cards) : fmt::format("x{}", reward.Amount()));
}

} // namespace ui
