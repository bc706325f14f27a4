#include "ui/widgets/boost_gain_text.h"

#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "engine/ui/registry.h"
#include "ui/looks/boost_gain.h"
#include "ui/widgets/words.h"

namespace ui {

REGISTER_COMPONENT(BoostGainText);

void BoostGainText::OnCreate()
{
    if (auto* boosts = core::Find<boosts::IncomeBoostManager>()) {
        subscriptions += boosts->OnBoostActivated.Subscribe([this] { Refresh(); });
        subscriptions += boosts->OnBoostExpired.Subscribe([this] { Refresh(); });
    }
}

void BoostGainText::Show(float itsMultiplier)
{
    multiplier = itsMultiplier;
    Refresh();
}

void BoostGainText::Refresh() const
{
    ShowWords(Owner(), multiplier > 0 ? BoostGain(multiplier) : "");
}

} // namespace ui
