/*
 * Chooses between a singular and a plural text for the launches that are left and fills in their
 * number.
 */
#include "ui/looks/launches_to_go.h"

#include "foundation/text/format_text.h"
#include "foundation/text/localization.h"

namespace ui {

std::string LaunchesToGo(int rockets)
{
    // Just 1 is singular; 0 takes the plural, as 3 does.
    return foundation::FormatText(foundation::Translate(rockets == 1
                                                            ? "Main/map_next_site_description_singular"
                                                            : "Main/map_next_site_description_plural"),
                                  rockets);
}

} // namespace ui
