/*
 * Describes a battery by filling a translated pattern with its boost's multiplier and its
 * duration, written in a single unit of time.
 */
#include "ui/looks/battery_strength.h"

#include "economy/items/catalog.h"
#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"
#include "foundation/text/time_format.h"

namespace ui {

std::string BatteryStrength(std::string_view itemId)
{
    // The id has to belong to an income boost: its class isn't tested before the boost is fetched.
    const auto& boost =
        economy::CatalogDatabase::Instance().GetCatalogItem(itemId).Get<economy::IncomeBoost>();
    return foundation::FormatText(
        foundation::Translate("Main/shop_battery_strength"), boost.multiplier,
        foundation::TimeFormatter::FormatSingleUnit(static_cast<double>(boost.duration)));
}

} // namespace ui
