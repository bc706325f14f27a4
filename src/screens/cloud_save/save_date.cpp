#include "screens/cloud_save/save_date.h"

#include <fmt/format.h>

namespace ui {

std::string SaveDate(engine::DateTime time)
{
    const engine::DateTime local = time.ToLocalTime();
    return fmt::format("{:04}-{:02}-{:02}  {:02}:{:02}", local.Year(), local.Month(), local.Day(),
                       local.Hour(), local.Minute());
}

} // namespace ui
