#include "screens/cloud_save/save_date.h"

#include "foundation/text/localization.h"

#include <fmt/format.h>

namespace ui {

std::string SaveDate(engine::DateTime time)
{
    const engine::DateTime local = time.ToLocalTime();
    if (foundation::Localization::CurrentLanguage() == "ja") {
        return fmt::format("{}/{:02}/{:02} {}:{:02}", local.Year(), local.Month(), local.Day(), local.Hour(),
                           local.Minute());
    }
    constexpr int noon = 12;
    const int hour = local.Hour() % noon;
    return fmt::format("{}/{}/{} {}:{:02} {}", local.Month(), local.Day(), local.Year(),
                       hour == 0 ? noon : hour, local.Minute(), local.Hour() < noon ? "AM" : "PM");
}

} // namespace ui
