#include "ui/looks/boost_gain.h"

#include "boosts/income_boost_manager.h"
#include "core/by_type.h"
#include "economy/items/catalog.h"
#include "foundation/text/localized_text.h"

namespace ui {

std::string BoostGain(float multiplier)
{
    const auto& boosts = core::Get<boosts::IncomeBoostManager>();
    if (boosts.ActiveIncomeBoosts().empty()) {
        return "";
    }
    const float now = boosts.TotalMultiplier();
    return foundation::LocalizedText("Main/boost_beside_others").Format(now, now + multiplier);
}

std::string WithBatteryGain(std::string words, std::string_view itemId)
{
    const auto& battery = economy::CatalogDatabase::Instance().GetCatalogItem(itemId);
    const std::string gain = BoostGain(battery.Get<economy::IncomeBoost>().multiplier);
    return gain.empty() ? words : words + "\n" + gain;
}

} // namespace ui
