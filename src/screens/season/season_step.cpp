#include "screens/season/season_step.h"

#include "engine/scene/object.h"
#include "engine/ui/registry.h"
#include "engine/ui/styles.h"
#include "engine/ui/templates.h"
#include "ui/looks/item_picture.h"

#include <fmt/format.h>

namespace ui {

REGISTER_COMPONENT(SeasonStep);

namespace {

std::string OfSeason(std::string_view thing)
{
    return SeasonPicture(thing, {});
}

} // namespace

void SeasonStep::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Part", part);
    parts.Bind("Plates/Picture", plates);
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
    const std::string piece = isTip ? "rocket_tip" : step == 0 ? "rocket_foot" : "rocket_section";
    part->SetSource(isDone               ? OfSeason(piece)
                    : isNow && !isTip    ? OfSeason("rocket_frame")
                    : step == 0 || isTip ? OfSeason(piece + "_plan")
                                         : "seasons/rocket_plan");
    plates->Owner().SetActive(isNow && !isTip);
    plates->SetSource(OfSeason("rocket_section"));
    scaffold->SetActive(isNow && !isTip);
    engine::ui::ApplyStyle(*badge, isNow ? "seasonNumberNow" : isDone ? "seasonNumberDone" : "seasonNumber");
    prizes[0]->Show({.isNow = isNow, .isCollected = isDone});
    prizes[1]->Show({.isNow = isNow && hasPass,
                     .isCollected = isDone && hasPass,
                     .isForPass = true,
                     .isLocked = !hasPass});
}

} // namespace ui
