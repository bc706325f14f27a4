#include "screens/roulette/wheel_chances_ui.h"

#include "engine/ui/box.h"
#include "engine/ui/registry.h"
#include "engine/ui/text.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "screens/roulette/prize_ui.h"
#include "ui/widgets/card_list.h"

#include <algorithm>
#include <functional>

namespace ui {

REGISTER_COMPONENT(WheelChancesUI);

using boosts::BoostRoulette;

void WheelChancesUI::Bind(engine::ui::Parts& parts)
{
    parts.Bind("Prizes", prizes);
}

void WheelChancesUI::Show(std::vector<BoostRoulette::Slice> slices)
{
    const auto weight = [](const BoostRoulette::Slice& slice) { return slice.record.baseSpinChance; };
    std::ranges::stable_sort(slices, std::greater{}, weight);
    float all = 0;
    for (const BoostRoulette::Slice& slice : slices) {
        all += weight(slice);
    }
    ShowRows(
        *prizes, "ui/roulette/chance", slices, [&](engine::Object& card, const BoostRoulette::Slice& slice) {
            card.Get<engine::ui::Box>()->look.face = {slice.record.backgroundColor, {0, 0, 0, 0}};
            card.FindAll<PrizeUI>().front()->Show(slice.prize);
            card.Child("Share")->Get<engine::ui::Text>()->SetText(
                foundation::FormatText(foundation::Translate("Main/shop_chance"), weight(slice) / all * 100));
        });
    Open();
}

} // namespace ui
