#pragma once

namespace services {
class ReminderManager;
}

namespace progression {

/// Of a season's start, its thirds and its last days.
void RemindOfSeasons(services::ReminderManager& reminders);

} // namespace progression
