#include "screens/missions/reward_tag.h"

#include "economy/items/drop_table.h"
#include "economy/items/prize_drawer.h"
#include "engine/ui/registry.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(RewardTag);

namespace {

/// A box of leader cards promises as many as it will hold; 0 for everything else.
int CardsIn(std::string_view itemId)
{
    const economy::CatalogItem* item = economy::CatalogDatabase::Instance().FindItem(itemId);
    if (!itemId.starts_with("missions_cards") || !item || !item->Container()) {
        return 0;
    }
    return economy::ContainerRewardCountCalculator::GetCount(
        economy::DropTable::SuperWorkerTable,
        static_cast<int>(item->Container()->resultTableContents.size()));
}

} // namespace

void RewardTag::Bind(engine::ui::Parts& parts)
{
    parts.Bind("RewardPicture", picture);
    parts.Bind("RewardAmount", amount);
}

void RewardTag::Show(const economy::Reward& reward)
{
    const auto* item = reward.As<core::ItemRewardModel>();
    const int cards = item ? CardsIn(item->itemId) : 0;
    picture->SetSource(cards > 0 ? "3d/leader_cards" : RewardPicture(reward));
    amount->SetText(cards > 0 ? fmt::format("+{}", cards) : fmt::format("x{}", reward.Amount()));
}

} // namespace ui
