#include "screens/season/season_step.h"

#include "engine/scene/object.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(SeasonStep);

void SeasonStep::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Part", part);
    parts.Bind("Plates", plates);
    parts.Bind("Scaffold", scaffold);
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
    const bool isTip = step == last;
    part->SetSource(isTip       ? SeasonPicture("rocket_tip", "seasons/rocket_tip")
                    : isNow     ? "seasons/rocket_frame"
                    : step == 0 ? "seasons/rocket_foot"
                                : "seasons/rocket_section");
    part->Owner().SetActive(isTip || isNow || isDone);
    plates->SetActive(isNow && !isTip);
    scaffold->SetActive(!isTip && !isDone);
    constexpr float overTheStar = 32;
    badge->rect->SetLift(isTip ? overTheStar : 0);
    engine::ui::ApplyStyle(*badge, isNow ? "seasonNumberNow" : isDone ? "seasonNumberDone" : "seasonNumber");
    prizes[0]->Show({.isNow = isNow, .isCollected = isDone});
    prizes[1]->Show({.isNow = isNow && hasPass,
                     .isCollected = isDone && hasPass,
                     .isForPass = true,
                     .isLocked = !hasPass});
}

} // namespace ui
