#pragma once

#include "services/reminders/reminder.h"

#include <optional>

namespace boosts {

/// Of the first rocket that will stand ready, or wait for its payload, while the player is away. None where
/// no crew works.
std::optional<services::ReminderWish> RemindOfRocket();

} // namespace boosts
