/*
 * Writes a hangar's income per second with the translated unit behind a slash, or the call for
 * help in its place while that is needed.
 */
#include "ui/looks/hangar_income.h"

#include "foundation/text/localization.h"

namespace ui {

using foundation::Translate;

std::string HangarIncome(const progression::HangarPreview& hangar)
{
    return hangar.needsHelp ? Translate("Main/map_needs_help")
                            : hangar.incomePerSecond.ToNiceString(false, "0.00") + "/" +
                                  Translate("Main/time_format_second");
}

} // namespace ui
