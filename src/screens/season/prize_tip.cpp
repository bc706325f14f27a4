#include "screens/season/prize_tip.h"

#include "engine/ui/registry.h"
#include "engine/ui/scroll_view.h"
#include "screens/season/season_prize.h"

namespace ui {

REGISTER_COMPONENT(PrizeTip);

void PrizeTip::Bind(engine::ui::Parts& parts)
{
    Tooltip::Bind(parts);
    parts.Bind("Bubble", bubble);
    parts.Bind("PrizeName", name);
    parts.Bind("PrizeDescription", description);
}

void PrizeTip::Serve(const SeasonPrize& prize)
{
    prize.Area().OnClick.Always([this, &prize] { Explain(prize); });
}

void PrizeTip::Explain(const SeasonPrize& prize)
{
    const auto [title, words] = prize.Explain();
    name->SetText(title);
    description->SetText(words);
    description->Owner().SetActive(!words.empty());
    OpenFor(prize.Area().Owner());

    // Above the prize and flush with its outer side, or below where a list ends.
    const engine::ui::Bounds around = prize.Owner().rect->CanvasBounds();
    const engine::ui::Bounds all = Owner().rect->CanvasBounds();
    const auto* list = Owner().FindAbove<engine::ui::ScrollView>();
    const bool isLeft = around.Centre().x < all.Centre().x;
    const bool isAbove =
        !list || around.max.y + bubble->rect->Size().y < list->Owner().rect->CanvasBounds().max.y;
    const glm::vec2 corner(isLeft ? 0 : 1, isAbove ? 0 : 1);
    bubble->rect->SetPivot(corner);
    bubble->rect->SetOrigin(corner);
    bubble->rect->SetCanvasPosition(
        {isLeft ? around.min.x : around.max.x, isAbove ? around.max.y : around.min.y});
}

} // namespace ui
