#pragma once

#include "services/reminders/reminder.h"

#include <optional>

namespace boosts {

/// Of the newest rocket that will stand ready or wait for its payload. None where the crews won't get that
/// far by themselves.
std::optional<services::ReminderWish> RemindOfRocket();

} // namespace boosts
