#include "screens/season/season_step.h"

#include "economy/rewards/reward.h"
#include "engine/scene/object.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "foundation/format/time_format.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(SeasonPrize);
REGISTER_COMPONENT(SeasonStep);

void SeasonPrize::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Item", item);
    parts.Bind("Amount", amount);
    parts.Bind("Tick", tick);
    parts.Bind("Padlock", padlock);
}

void SeasonPrize::Setup(const core::GenericRewardModel& prize)
{
    int count = 0;
    if (!prize.item.itemId.empty()) {
        count = prize.item.amount;
        item->ShowItem(prize.item.itemId);
    } else if (prize.currency.amount != 0) {
        count = prize.currency.amount;
        item->ShowPicture(LargeCurrencyPicture(prize.currency.type));
    } else {
        // Nobody knows yet what will be drawn.
        count = prize.dropTable.amount;
        item->ShowPicture("3d/leader_cards");
    }
    amount->SetText(prize.currency.amount != 0 && prize.currency.type == core::CurrencyType::SeasonSoft
                        ? foundation::TimeFormatter::FormatSingleUnit(static_cast<double>(count))
                        : fmt::format("x{}", count));
}

void SeasonPrize::Show(const Look& look)
{
    engine::ui::ApplyStyle(Owner(), look.isNow         ? "seasonNow"
                                    : look.isCollected ? "seasonDone"
                                                       : "seasonLater");
    item->Owner().rect->SetAlpha(look.isCollected ? 0.45f : 1);
    amount->Owner().SetActive(!look.isCollected);
    tick->SetActive(look.isCollected);
    padlock->SetActive(look.isLocked);
}

void SeasonStep::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Part", part);
    parts.Bind("Number", number);
    parts.Bind("Badge", badge);
    parts.Bind("Free", free);
    parts.Bind("Paid", paid);
}

void SeasonStep::Setup(int itsStep, int count, const core::GenericRewardModel& forFree,
                       const core::GenericRewardModel& forPass)
{
    step = itsStep;
    last = count - 1;
    number->SetText(fmt::format("{}", step + 1));
    const auto add = [](engine::Object& place, const core::GenericRewardModel& prize) {
        auto* made = engine::ui::Templates::Make("ui/season/prize", &place).Get<SeasonPrize>();
        made->Setup(prize);
        return made;
    };
    prizes[0] = add(*free, forFree);
    prizes[1] = add(*paid, forPass);
}

void SeasonStep::Show(int done, bool hasPass)
{
    isNow = step == done;
    const bool isDone = step < done;
    // Pictures of 40 pixels a metre; a storey is 4 metres high.
    const char* picture = step == last ? "seasons/rocket_tip"
                          : !isDone    ? "seasons/rocket_frame"
                          : step == 0  ? "seasons/rocket_foot"
                                       : "seasons/rocket_section";
    part->SetSource(picture);
    part->Owner().rect->SetAlpha(isDone ? 1 : isNow ? 0.8f : 0.5f);
    engine::ui::ApplyStyle(*badge, isNow ? "seasonNumberNow" : isDone ? "seasonNumberDone" : "seasonNumber");
    prizes[0]->Show({.isNow = isNow, .isCollected = isDone});
    prizes[1]->Show({.isNow = isNow && hasPass, .isCollected = isDone && hasPass, .isLocked = !hasPass});
}

} // namespace ui
